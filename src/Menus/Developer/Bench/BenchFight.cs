using GwSystem.GwUI;
using Viewer;

namespace Qov;

/// <summary>Lets those on the bench fight, with the battle's own display. The others wake up at the player's first key.</summary>
sealed class BenchFight(IReadOnlyList<CharacterObject> others)
{
    static readonly Key[] keys = [Key.W, Key.A, Key.S, Key.D, Key.Up, Key.Left, Key.Down, Key.Right, Key.Space, Key.J, Key.K, Key.L];

    public bool IsOn { get; private set; }

    /// <param name="isAlone">Nobody plays: all fight by themselves.</param>
    public void Update(bool isAlone)
    {
        if (!IsOn && (isAlone || Array.Exists(keys, Input.IsPressed)))
            Begin(isAlone);
    }

    void Begin(bool isAlone)
    {
        IsOn = true;
        CameraManager.Instance.Open();
        BattleManager.Instance.AutoMode = isAlone;
        BattleSimulatorController.UpdateUI();
        CameraManager.Instance.SetBattleCameraPosDefault();
        CommonUIManager.Instance.PushEvent(UIEventType.BattleUION);
        foreach (var other in others)
            other.RunAI(true);
    }
}
