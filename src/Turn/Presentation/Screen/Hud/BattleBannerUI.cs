namespace Qov.dtbattle;

/// <summary>What is told of a turn beside the fighters: who does what, what it has cost several together, and its chain.</summary>
public partial class BattleBannerUI : Component
{
    [Authored] Animator actionAnimator;
    [Authored] BaseTextBox actorText, actionText;
    [Authored] Animator damageAnimator;
    [Authored] BaseTextBox damageText, damageCaptionText;
    [Authored] Color playerColor = Color.White, enemyColor = Color.White, damageColor = Color.White;
    [Authored] Animator chainAnimator;
    [Authored] BaseTextBox chainFigureBox, chainRateText;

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
        if (EnumUtil.Parse<DTSkillAppealType>(info.skill.dtSkillData?.dtCamera) != DTSkillAppealType.None)
            return; // it has a scene of its own, which says the same
        bool isEnemy = info.character.Member is { teamType: TeamType.Enemy };
        actorText.SetTextLabel(info.character.Member?.statueInfo.name);
        actionText.SetTextLabel(info.skill.dtSkillData?.dtSkillName);
        var color = isEnemy ? enemyColor : playerColor;
        actorText.SetTextColor(color.R, color.G, color.B, 1);
        actionAnimator.SetTrigger("In");
    }

    /// <summary>What several have lost or won together. What happens to one alone stands at him.</summary>
    /// <param name="teamType">Whose team was hit: what one's own suffer is red.</param>
    /// <param name="turnMaxDamage">Below 0 it has healed.</param>
    /// <param name="damageNum">How many were hit.</param>
    public void ShowTurnMaxDamageInfo(TeamType teamType, long turnMaxDamage, int damageNum)
    {
        if (teamType is not (TeamType.Player or TeamType.Enemy) || damageNum < 2 || turnMaxDamage == 0)
            return;
        bool isSuffered = teamType == TeamType.Player && turnMaxDamage > 0;
        var color = isSuffered ? enemyColor : damageColor;
        damageText.SetTextColor(color.R, color.G, color.B, 1);
        damageCaptionText.SetTextLabel(turnMaxDamage < 0 ? "Battle_Damage_HealIn" : "Battle_Damage_AllAttack");
        damageText.SetLongText(Math.Abs(turnMaxDamage));
        if (!actionAnimator.Is("Wait"))
            actionAnimator.SetTrigger("Out"); // it stands in the same place
        damageAnimator.SetTrigger("In");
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
            Span<char> rate = stackalloc char[16];
            currentChainRate.TryFormat(rate, out int length, "0.0#");
            chainRateText.Write($"×{rate[..length]}{(isOverrideChainRate ? "!" : "")}");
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
}
