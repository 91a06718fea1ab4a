using GwSystem.GwUI;

namespace Qov;

/// <summary>Something special about a result. It opens over it, and the player closes it.</summary>
public abstract partial class BattleResultPanel : Component
{
    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseImgButtonCallbackEvent closeButton;

    bool isClosing;

    public bool IsClose => isClosing && animator.Is("End");

    protected override void OnFirstFrame() => this.On(closeButton, Close);

    public void Open()
    {
        isClosing = false;
        animator.SetTrigger("In");
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.RESULT_WIN);
    }

    protected void Close()
    {
        isClosing = true;
        animator.SetTrigger("Out");
    }
}
