/*
 * Extends the shared battle display for a match between two teams. InitSetting fills the enemy
 * icons and the timer, and UpdateIconStatus then passes both teams' summed HP to their HPBarInfo,
 * which finds the whole by itself. Where minds fight on both sides, IsPlayedByHand is false and
 * the controls are hidden.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>The display of a battle against another player's team: both teams face each other over the fight.</summary>
public partial class VSBattleUIController : BaseBattleUIController
{
    /// <summary>All that a team still bears.</summary>
    [Authored]
    public partial class HPBarInfo
    {
        public BaseTextBox currentHpText = null!, totalHpText = null!;
        public HpBar hpBar = null!;

        /// <summary>The largest sum is the whole.</summary>
        public void Show(long hp)
        {
            // A sum of 0 may equal the bar's initial value, so nothing is skipped until a maximum
            // is known.
            if (hp == hpBar.Hp && hpBar.MaxHp > 0)
                return;
            // Must be asked before SetHp raises the maximum. Show(5000) and then Show(3200) leave
            // the total at 5000 and the bar at 3200 of 5000.
            if (hp > hpBar.MaxHp)
                totalHpText.SetLongText(hp);
            hpBar.SetHp(hp, Math.Max(hpBar.MaxHp, hp));
            currentHpText.SetLongText(hp);
        }
    }

    const string GiveUpQuestion = "PVPHOME_00060_TEXT";
    const int Music = 303;

    [Authored] List<TeamIconController> enemyTeamIconList;
    [Authored] HPBarInfo myTeamHpBarInfo, enemyTeamHpBarInfo;
    [Authored] BaseImgButtonCallbackEvent giveupButton;
    [Authored] SceneObject feverImage, infoAIArenaBattleImage, controls;

    static TeamController? Enemies => Teams.GetTeam(TeamManager.TeamType.EnemyTeam);

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        giveupButton.SetOnClickEvent(static () => CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Loss, GiveUpQuestion,
            "Client_Mes_yes", "Client_Mes_no", static yes =>
        {
            // The pause is checked when the answer comes, not when the question opens; a yes
            // during a pause does nothing.
            if (yes && !PauseManager.Instance.IsPause)
                VSBattleSceneManager.Instance.Retire();
        }));
        feverImage.Active = VSBattleManager.Instance.GetFeverTimeLeftSec() > 0;
        infoAIArenaBattleImage.Active = VSBattleManager.Instance.AIArenaMode;
    }

    protected override void InitSetting()
    {
        base.InitSetting();
        timerController.SetActive("stage_limittime");
        var enemies = Enemies?.GetManageCharacterList() ?? [];
        // Goes by the icons, not the enemies: an icon beyond the end of the team is set to null.
        for (int i = 0; i < enemyTeamIconList.Count; i++)
            enemyTeamIconList[i].Set(enemies.ElementAtOrDefault(i));
        controls.Active = IsPlayedByHand; // or minds fight on both sides
    }

    protected override bool IsPlayedByHand => !VSBattleManager.Instance.AIArenaMode;

    protected override void UpdateIconStatus()
    {
        base.UpdateIconStatus();
        // A team that isn't there counts as 0.
        myTeamHpBarInfo.Show(Teams.GetTeam(TeamManager.TeamType.MyTeam)?.GetTeamSumHp() ?? 0);
        enemyTeamHpBarInfo.Show(Enemies?.GetTeamSumHp() ?? 0);
    }

    protected override void PlayFightMusic() => GameSoundUtil.PlayBGM(Music);
}
