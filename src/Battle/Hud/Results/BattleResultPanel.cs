using GwSystem.GwUI;

namespace Qov;

/// <summary>Something special about a result. It opens over it, and the player closes it.</summary>
public abstract partial class BattleResultPanel : Component
{
    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseImgButtonCallbackEvent closeButton;

    public bool IsClose => animator.Is("End");

    protected override void OnFirstFrame() => this.On(closeButton, Close);

    public void Open()
    {
        animator.SetTrigger("In");
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.RESULT_WIN);
    }

    protected void Close() => animator.SetTrigger("Out");
}
