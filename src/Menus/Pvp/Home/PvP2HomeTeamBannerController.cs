using System.Collections;

namespace Qov;

/// <summary>One of the player's teams: who stands in it, what it costs to send it out, and how strong it still is.</summary>
public partial class PvP2HomeTeamBannerController : Component
{
    public enum plateType { Normal, Selected, NotSelected }

    /// <summary>Seconds in which a full gauge would run out.</summary>
    [Authored] float damageAnimTime = 2.4f;

    [Authored(Plays = "Normal Disabled NonActive Damage")] Animator animator;
    [Authored] BaseImgButtonCallbackEvent teamButton, intervalRecoveryButton;
    [Authored] BaseTextBox teamName, bpCost, intervalTime;
    [Authored] SceneObject selectEffect, selectedIcon, intervalObject, costGroup, emptyObject;
    [Authored] List<TeamUIInfo> playerTeamIcons;
    [Authored] BaseImgScript hpGauge;

    int teamId;
    float teamHp;
    bool wasResting;
    plateType plate;
    PvpTeamInfo pvpTeamInfo = new();

    /// <summary>The player touches it, or wants to wake it; it has woken by itself.</summary>
    public Action? Chosen { get; set; }
    public Func<IEnumerator>? Recover { get; set; }
    public Action? Recovered { get; set; }

    public bool isInterval => pvpTeamInfo.hp <= 0 && pvpTeamInfo.GetRecoveryTimeSpan() > TimeSpan.Zero;

    /// <summary>It can be sent out.</summary>
    public bool IsReady => !pvpTeamInfo.IsEmptyMember && pvpTeamInfo.hp > 0;

    protected override void OnCreate() => CommonUIManager.Instance.RegistEvent(UIEventType.PvPUpdateFatigue, OnFatigue);
    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.PvPUpdateFatigue, OnFatigue);

    protected override void OnFirstFrame()
    {
        this.On(teamButton, () => Chosen?.Invoke());
        this.On(intervalRecoveryButton, () => Recover?.Invoke() ?? Enumerable.Empty<object>().GetEnumerator());
    }

    /// <param name="hp">What the gauge shows; the team may have less by now.</param>
    public void UpdateUI(PvpTeamInfo team, int hp, int index, bool isSelected)
    {
        pvpTeamInfo = team;
        teamHp = hp;
        teamId = index;
        teamName.SetText($"{(char)('A' + index)}");
        bpCost.SetIntegerText(team.fatiguCount + 1);
        emptyObject.Active = team.IsEmptyMember;
        for (int i = 0; i < playerTeamIcons.Count; i++)
        {
            playerTeamIcons[i].rootObject.Active = !team.IsEmptyMember;
            playerTeamIcons[i].Show(team.GetStatueInfo(i));
        }
        selectEffect.Active = isSelected;
        wasResting = isInterval;
        ShowStrength();
        SetPlate();
    }

    public void Select(bool isSelected) => selectEffect.Active = isSelected;

    /// <summary>While a team is out, only that one counts.</summary>
    public void SelectedUI(plateType type)
    {
        plate = type;
        selectedIcon.Active = type == plateType.Selected;
        SetPlate();
    }

    void SetPlate()
    {
        string look = plate == plateType.NotSelected ? "NonActive" : "Normal";
        if (pvpTeamInfo.IsEmptyMember || pvpTeamInfo.hp <= 0 && teamHp <= 0)
            look = "Disabled";
        if (!animator.Is(look))
            animator.SetTrigger(look);
    }

    protected override void OnFrame()
    {
        bool isResting = isInterval && teamHp <= 0;
        intervalObject.Active = isResting;
        costGroup.Active = !isResting && !pvpTeamInfo.IsEmptyMember;
        if (isResting)
            intervalTime.SetText(TimeLeft.Text(pvpTeamInfo.GetRecoveryTimeSpan()));
        else if (wasResting && !isInterval)
            Recovered?.Invoke();
        wasResting = isInterval;
    }

    void ShowStrength() => hpGauge.SettingUpdate(teamHp, GameConst.PVP_TEAM_HP_MAX);

    void OnFatigue(CommonUIManager.EventParameter parameter)
    {
        if (parameter is PvPHomeData.PvPHomeFatiqueEventParam { fatigueList: var costs } && teamId < costs.Length)
            bpCost.SetIntegerText(costs[teamId]);
    }

    /// <summary>The gauge runs down by as much as somebody has struck off.</summary>
    public IEnumerator DamageAction(int damage)
    {
        float goal = Math.Max(0, teamHp - damage);
        animator.SetTrigger("Damage");
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.SCORE_UP);
        while (teamHp > goal)
        {
            yield return null;
            teamHp = Math.Max(goal, teamHp - GameConst.PVP_TEAM_HP_MAX / damageAnimTime * Clock.Delta);
            ShowStrength();
        }
        yield return Wait.Seconds(0.3);
        SetPlate();
    }
}
