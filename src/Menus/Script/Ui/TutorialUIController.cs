/*
 * Registers OnCommand with the script's command manager from the first frame until destruction,
 * and answers ShowMask and HideMask with a trigger on the child of animatorParent that the command
 * names.
 */
namespace Qov;

/// <summary>Darkens all but what a tutorial speaks of: its script names one of the masks.</summary>
public partial class TutorialUIController : Component
{
    [Authored] SceneObject animatorParent;

    protected override void OnFirstFrame() => GameScriptManager.Instance.scriptUICommandMessageManager.RegistCallbackFunc(OnCommand);

    protected override void OnDestroyed() => GameScriptManager.Instance.scriptUICommandMessageManager.UnRegistCallbackFunc(OnCommand);

    void OnCommand(ScriptUICommand command, ScriptUICommandData data)
    {
        // Other commands, and names for which Find returns null, end here without any effect.
        if (command is not (ScriptUICommand.ShowMask or ScriptUICommand.HideMask) || animatorParent.Find(data.strParam1) is not { } mask)
            return;
        bool shown = command == ScriptUICommand.ShowMask;
        if (shown)
            mask.Active = true;
        mask.Get<Animator>()?.SetTrigger(shown ? "In" : "Out");
        if (!shown)
            mask.Active = false;
    }
}
