/*
 * Ties reminder switches to toggle groups by position: row i of switches reads and writes the
 * setting that toggles[i] shows. A choice changes the shared networkSettings record at once and
 * sets modified; Store, called on both ways out, writes the record only if that flag is set.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>What the device may remind the player of. Changes are stored when the screen or the game closes.</summary>
public partial class NetworkConfigUIController : Component
{
    public enum MenuToggle { EvnetAlert, APMaxAlert, BPMaxAlert }

    static readonly (Func<SaveDataNetwork, bool> Get, Action<SaveDataNetwork, bool> Set)[] switches =
    [
        (static s => s.enableAlertEventStart, static (s, on) => s.enableAlertEventStart = on),
        (static s => s.enableAlertAPMax, static (s, on) => s.enableAlertAPMax = on),
        (static s => s.enableAlertBPMax, static (s, on) => s.enableAlertBPMax = on),
    ];

    /// <summary>In the order of <see cref="MenuToggle"/>, each with on and off.</summary>
    [Authored] List<BaseToggleGroup> toggles;

    bool modified;

    static SaveDataNetwork Setting => SaveDataManager.Instance.networkSettings;

    protected override void OnFirstFrame()
    {
        foreach (var (i, (get, set)) in switches.Index())
        {
            toggles[i].SetIsOnTrigger(get(Setting) ? 0 : 1, isOn: true, forceIgnoreCallRegistFunc: true);
            foreach (int choice in (int[])[0, 1])
                toggles[i].AddListener(choice, turnedOn =>
                {
                    bool value = choice == 0;
                    // Choice 0 stands for on, choice 1 for off. A choice that is being switched
                    // off is ignored, and so is one that matches the record: with the alert
                    // already on, choice 0 leaves modified as it was.
                    if (!turnedOn || get(Setting) == value)
                        return;
                    set(Setting, value);
                    modified = true;
                });
        }
    }

    protected override void OnDestroyed() => Store();

    protected override void OnAppQuit() => Store();

    void Store()
    {
        if (modified)
            SaveDataManager.Instance.SaveNetworkConfig(Setting);
    }
}
