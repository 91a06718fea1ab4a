namespace Qov;

/// <summary>Lets time pass for the skills and effects of all characters, also of those who wait on the bench.</summary>
public class CharacterStatusManager
{
    readonly GameObjectManager.CheckObjectFunc step = static (_, item) =>
    {
        if (item is CharacterObject { Status: CharacterStatus status })
            status.Step(Clock.Delta);
        return true;
    };

    /// <summary>Who draws bullets towards himself now.</summary>
    public List<ObjectHandle> MagneticForcePullBulletEnableHandles { get; } = [];

    public void Init() => MagneticForcePullBulletEnableHandles.Clear();

    public void Update()
    {
        if (!PauseManager.Instance.IsPause)
            GameObjectManager.Instance.CheckAllObject(step, GameObjectManager.ObjectType.Normal);
    }
}
