namespace Qov.dtbattle;

/// <summary>What is told over the field: a turn's damage with the chain that raised it, and new buffs in words.</summary>
public partial class BattleBannerUI : Component
{
    [Authored] Animator actionAnimator;
    [Authored] BaseTextBox actorText, actionText;
    [Authored] Animator damageAnimator;
    [Authored] BaseTextBox damageText, damageCaptionText;
    [Authored] Color playerColor = Color.White, enemyColor = Color.White, damageColor = Color.White;
    [Authored] Animator chainAnimator;
    [Authored] BaseTextBox chainFigureBox, chainRateText;
    [Authored] Animator showBuffAnimator;
    [Authored] BaseTextBox showBuffTextBox;

    /// <summary>Long enough to be read while others wait.</summary>
    const float HurriedTextSeconds = 0.5f;

    readonly Queue<string> showBuffTextList = [];
    readonly Timer showBuffTimer = new(TimeMode.GameTime);
    (ObjectHandle, int) told;
    int currentChainNum;
    float currentChainRate;
    bool isOverrideChainRate, isChainShown;

    /// <summary>Who does what. The order may tell of the same action several times.</summary>
    public void ShowAction(BattleUIOrderInfo info)
    {
        var action = (info.character.Handle, info.character.LocalTurnCount);
        if (action == told || info.skill.SkillType == SkillType.SKILL_TYPE_COMBO)
            return;
        told = action;
        bool isEnemy = info.character.Member is { teamType: TeamType.Enemy };
        actorText.SetTextLabel(info.character.Member?.statueInfo.name);
        actionText.SetTextLabel(info.skill.dtSkillData?.dtSkillName);
        var color = isEnemy ? enemyColor : playerColor;
        actorText.SetTextColor(color.R, color.G, color.B, 1);
        actionAnimator.SetTrigger("In");
    }

    /// <param name="teamType">Whose team was hit: what one's own suffer is red.</param>
    /// <param name="turnMaxDamage">Below 0 it has healed.</param>
    /// <param name="damageNum">How many were hit.</param>
    public void ShowTurnMaxDamageInfo(TeamType teamType, long turnMaxDamage, DTDamageAttribute damageAttribute, int damageNum)
    {
        if (teamType is not (TeamType.Player or TeamType.Enemy))
            return;
        bool isSuffered = teamType == TeamType.Player && turnMaxDamage > 0;
        var color = isSuffered ? enemyColor : damageColor;
        damageText.SetTextColor(color.R, color.G, color.B, 1);
        string caption = $"Battle_Damage_{(turnMaxDamage < 0 ? "HealIn" : Caption(damageAttribute, damageNum))}";
        damageCaptionText.SetTextLabel(turnMaxDamage == 0 ? "" : caption);
        if (turnMaxDamage == 0)
            damageText.SetTextLabel(caption);
        else
            damageText.SetLongText(Math.Abs(turnMaxDamage));
        damageAnimator.SetTrigger("In");
    }

    public static string Caption(DTDamageAttribute attribute, int damageNum)
    {
        if (damageNum > 1)
            return "AllAttack";
        if ((attribute & DTDamageAttribute.Miss) != 0)
            return "Miss";
        if ((attribute & DTDamageAttribute.Critical) != 0)
            return "Critical";
        if ((attribute & DTDamageAttribute.AffinityWin) != 0)
            return "Advantage";
        return (attribute & DTDamageAttribute.AffinityLose) != 0 ? "Weak" : "DamageIn";
    }

    public void UpdateChainInfo(int chainNum, float chainRate, bool isOverride)
    {
        currentChainNum = chainNum;
        currentChainRate = chainRate;
        isOverrideChainRate = isOverride;
    }

    /// <summary>A chain that adds nothing yet isn't told.</summary>
    public void ShowChainInfo() => ShowChainInfo(currentChainNum > 0 && currentChainRate > 1);

    public void ShowChainInfo(bool show)
    {
        if (show)
        {
            chainFigureBox.SetIntegerText(currentChainNum);
            chainRateText.SetText($"×{currentChainRate:0.0#}{(isOverrideChainRate ? "!" : "")}");
        }
        if (show || isChainShown)
            chainAnimator.SetTrigger(show ? "In" : "Out");
        isChainShown = show;
    }

    public void ResetChainInfo()
    {
        UpdateChainInfo(0, 0, false);
        ShowChainInfo(false);
    }

    public void ShowBuff(CharacterAffectGroup characterAffectGroup, CharacterAffectBuff characterAffectBuff)
    {
        string text = TextConvertUtil.GetBuffText(characterAffectGroup, characterAffectBuff);
        if (text.Length > 0 && !showBuffTextList.Contains(text))
            showBuffTextList.Enqueue(text);
    }

    /// <summary>One text after the other; the last one stays longest.</summary>
    protected override void OnFrame()
    {
        if (showBuffTimer.IsRunning())
            return;
        if (showBuffTextList.TryDequeue(out string? text))
        {
            showBuffTextBox.SetText(text);
            showBuffAnimator.SetTrigger("In");
            showBuffTimer.SetTimer(showBuffTextList.Count == 0 ? GameConst.BuffTextLastShowSec : HurriedTextSeconds);
        }
        else if (showBuffAnimator.Is("Open"))
            showBuffAnimator.SetTrigger("Out");
    }
}
