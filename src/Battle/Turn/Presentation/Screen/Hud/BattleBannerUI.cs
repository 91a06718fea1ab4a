/*
 * Puts a turn's damage, the chain and buff texts on the screen, each through an animator of its
 * own. Damage shows as soon as it is told. Chain values are only stored by UpdateChainInfo and
 * reach the screen with ShowChainInfo. Buff texts wait in a queue that ShowBuff fills and OnFrame
 * empties, one text for each run of the timer.
 */
namespace Qov.dtbattle;

/// <summary>What is told over the field: a turn's damage with the chain that raised it, and new buffs in words.</summary>
public partial class BattleBannerUI : Component
{
    [Authored] Animator damageAnimator;
    [Authored] BaseTextBox damageText, damageCaptionText;
    [Authored] Animator chainAnimator;
    [Authored] BaseTextBox chainFigureBox, chainRateText;
    [Authored] Animator showBuffAnimator;
    [Authored] BaseTextBox showBuffTextBox;

    /// <summary>
    /// Texts still waiting; the one on display has already left the queue.
    /// </summary>
    readonly Queue<string> showBuffTextList = [];
    readonly Timer showBuffTimer = new(TimeMode.GameTime);
    int currentChainNum;
    float currentChainRate;
    bool isOverrideChainRate, isChainShown;

    /// <param name="damageNum">How many were hit.</param>
    public void ShowTurnMaxDamageInfo(TeamType teamType, long turnMaxDamage, long turnMaxDamageWithoutChain, DTDamageAttribute damageAttribute, int damageNum)
    {
        // Other teams, and a turn without damage, leave the banner as it is.
        if (teamType != TeamType.Enemy || turnMaxDamage <= 0)
            return;
        damageText.SetLongText(turnMaxDamage);
        damageCaptionText.SetTextLabel($"Battle_Damage_{Caption(damageAttribute, damageNum)}");
        damageAnimator.SetTrigger("In");
    }

    /// <summary>
    /// The first match wins: a critical blow on three targets is "AllAttack", and one that is both
    /// Critical and AffinityWin is "Critical".
    /// </summary>
    public static string Caption(DTDamageAttribute attribute, int damageNum) =>
        damageNum > 1 ? "AllAttack"
        : (attribute & DTDamageAttribute.Critical) != 0 ? "Critical"
        : (attribute & DTDamageAttribute.AffinityWin) != 0 ? "Advantage"
        : (attribute & DTDamageAttribute.AffinityLose) != 0 ? "Weak" : "DamageIn";

    public void UpdateChainInfo(int chainNum, float chainRate, bool isOverride) => (currentChainNum, currentChainRate, isOverrideChainRate) = (chainNum, chainRate, isOverride);

    public void ShowChainInfo() => ShowChainInfo(currentChainNum != 0);

    public void ShowChainInfo(bool show)
    {
        if (show)
        {
            chainFigureBox.SetIntegerText(currentChainNum);
            chainRateText.SetText($"×{currentChainRate:0.0#}{(isOverrideChainRate ? "!" : "")}");
        }
        // "Out" goes only to a chain that was shown, so hiding twice sends one trigger.
        if (show || isChainShown)
            chainAnimator.SetTrigger(show ? "In" : "Out");
        isChainShown = show;
    }

    public void ResetChainInfo()
    {
        // Clears the stored values too, or a later ShowChainInfo without argument would bring the
        // old chain back.
        UpdateChainInfo(0, 0, false);
        ShowChainInfo(false);
    }

    public void ShowBuff(CharacterAffectGroup characterAffectGroup, CharacterAffectBuff characterAffectBuff)
    {
        // Only waiting texts are compared, so one that is on display can be queued again.
        if (TextConvertUtil.GetBuffText(characterAffectGroup, characterAffectBuff) is { Length: > 0 } text && !showBuffTextList.Contains(text))
            showBuffTextList.Enqueue(text);
    }

    /// <summary>Several texts share the time of one and a half; the last one stays longest.</summary>
    protected override void OnFrame()
    {
        if (showBuffTimer.IsRunning())
            return;
        if (showBuffTextList.TryDequeue(out string? text))
        {
            showBuffTextBox.SetText(text);
            showBuffAnimator.SetTrigger("In");
            // Count is what remains after the dequeue. With three texts the first gets half of the
            // difference, the second all of it, neither less than 0.3 seconds, and the third
            // BuffTextLastShowSec.
            showBuffTimer.SetTimer(showBuffTextList.Count == 0 ? GameConst.BuffTextLastShowSec : Math.Max(0.3f, (GameConst.BuffTextShowAllTime - GameConst.BuffTextLastShowSec) / showBuffTextList.Count));
        }
        else if (showBuffAnimator.Is("Open"))
            showBuffAnimator.SetTrigger("Out");
    }
}
