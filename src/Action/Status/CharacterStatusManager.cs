namespace Qov;

/// <summary>Lets time pass for the skills and effects of all characters, also of those who wait on the bench.</summary>
public class CharacterStatusManager
{
    readonly GameObjectManager.CheckObjectFunc step;
    readonly RushBonds bonds = new();

    public CharacterStatusManager() => step = Step;

    /// <summary>Who draws bullets towards himself now.</summary>
    public List<ObjectHandle> MagneticForcePullBulletEnableHandles { get; } = new(8);

    public void Init() => MagneticForcePullBulletEnableHandles.Clear();

    public void Update()
    {
        if (PauseManager.Instance.IsPause)
            return;
        MagneticForcePullBulletEnableHandles.Clear();
        GameObjectManager.Instance.CheckAllObject(step, GameObjectManager.ObjectType.Normal);
        bonds.Step(Clock.Delta);
    }

    bool Step(ObjectHandle handle, QovObject item)
    {
        if (item is not CharacterObject { Status: CharacterStatus status } character)
            return true;
        status.Step(Clock.Delta);
        character.StepGifts(Clock.Delta);
        if (character is { MagneticForce.Level: > 0, Object.Active: true })
            MagneticForcePullBulletEnableHandles.Add(handle);
        return true;
    }
}
