/*
 * Shows how full the comeback's gauge is, lets the player use it, and plays the words around it.
 * The battle reports the gauge through UpdateReversalUI and the use through UpdateReversal; the
 * button only sends ReversalUse and changes nothing here itself. Both share isFull, and OnFrame
 * then plays the explanation that UpdateReversal has started.
 */
using GwSystem.GwUI;

namespace Qov.dtbattle;

/// <summary>The comeback's gauge, its button, and the words that go with it.</summary>
public partial class BattleReversalUI : Component
{
    static readonly string[] reversalDetailTextList = [.. Enumerable.Range(0, 4).Select(static i => $"DTbattleText_REVERSAL_MES_{i:D3}")];

    [Authored] BaseImgButtonCallbackEvent reversalButton;
    [Authored] BaseImgScript reversalGaugeImg;
    [Authored] Animator reversalGaugeAnimator, reversalTextAnimator, reversalOverKillTextAnimator;
    [Authored(Plays = "In>Default")] Animator reversalDetailAnimator;
    [Authored] BaseTextBox reversalRestTurnBox, reversalDetailText;
    [Authored] SceneObject restTurn;
    [Authored] BattleCommandUI commands;

    /// <summary>The next text of the explanation; past the last one there is none.</summary>
    int reversalDetailTextShowIdx = reversalDetailTextList.Length;

    /// <summary>
    /// As of the last UpdateReversalUI, so animation and sound come only with a change: 99 to 100
    /// plays both, 100 to 100 neither, 100 to 40 only the way out.
    /// </summary>
    bool isFull;

    protected override void OnFirstFrame()
    {
        reversalButton.SetOnClickEvent(static () => BattleProxy.SendEvent(BattleProxyEventType.ReversalUse));
        ResetReversal();
    }

    public void UpdateReversalUI(BattleUIReversal command)
    {
        reversalGaugeImg.SettingUpdate(command.reversalGauge, 100);
        restTurn.Active = command.restReversalTurn != 0;
        reversalRestTurnBox.SetIntegerText(command.restReversalTurn);
        bool wasFull = isFull;
        isFull = command.reversalGauge >= 100;
        reversalButton.Interactable(isFull);
        if (isFull == wasFull)
            return;
        reversalGaugeAnimator.SetTrigger(isFull ? "In" : "Out");
        if (isFull)
            GameSoundUtil.PlayBattleSE(SoundCueSheet.battle.TL_102);
    }

    /// <summary>
    /// Reads isFull as it stands, so the explanation starts only if this is called before the gauge
    /// is reported as emptied. Ending the use drops the texts not yet shown.
    /// </summary>
    public void UpdateReversal(bool isUse)
    {
        Switch(reversalTextAnimator, isUse);
        if (!isUse)
            reversalDetailTextShowIdx = reversalDetailTextList.Length;
        else if (isFull) // it begins; later turns only go on with it
            reversalDetailTextShowIdx = 0;
        commands.SetReversal(isUse);
    }

    public void UpdateOverKill(bool on) => Switch(reversalOverKillTextAnimator, on);

    /// <summary>
    /// Leaves the gauge and isFull as they are; those follow the next UpdateReversalUI.
    /// </summary>
    public void ResetReversal()
    {
        restTurn.Active = false;
        UpdateOverKill(false);
        UpdateReversal(false);
    }

    /// <summary>The four texts of the explanation come one after the other.</summary>
    protected override void OnFrame()
    {
        // Waits until the text before has played out; after the fourth the index is 4 and nothing
        // more comes.
        if (reversalDetailTextShowIdx >= reversalDetailTextList.Length || !reversalDetailAnimator.Is("Default"))
            return;
        reversalDetailText.SetTextLabel(reversalDetailTextList[reversalDetailTextShowIdx++]);
        reversalDetailAnimator.SetTrigger("In");
    }

    /// <summary>
    /// Does nothing if the words already stand as asked, so it may be called every turn.
    /// </summary>
    static void Switch(Animator animator, bool on)
    {
        if (animator.Is("Open") == on || (!on && animator.Is("Wait")))
            return;
        // A trigger not yet used up would otherwise fire after the new one and turn the words
        // back.
        animator.ResetTriggers();
        animator.SetTrigger(on ? "In" : "Out");
    }
}
