/*
 * Shows two teams facing each other, driven by events of CommonUIManager. OnCreate registers
 * OnEvent for opening and closing: the first starts the routine Open, which fills both sides,
 * waits for the pictures and plays the way in; the second stops that routine and plays the way
 * out. CutEnd removes the scene set. IsSeen is static, so other code can ask for the player's tap
 * without holding the component.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>Both teams face each other while the battle gets ready behind them.</summary>
public partial class VSBattleVSCutUIController : Component
{
    /// <summary>With both teams it opens the cut, empty it closes it.</summary>
    public sealed class VSBattleVSCutUIParameter(TeamInfo? myTeamInfo = null, TeamInfo? enemyTeamInfo = null)
        : CommonUIManager.EventParameter(myTeamInfo is null ? UIEventType.VSBattleVSCutClose : UIEventType.VSBattleVSCutOpen)
    {
        /// <summary>
        /// This team alone decides the event type: without it the parameter closes the cut, even if
        /// an enemy team is given.
        /// </summary>
        public TeamInfo? myTeamInfo { get; } = myTeamInfo;
        public TeamInfo? enemyTeamInfo { get; } = enemyTeamInfo;
    }

    /// <summary>Rates are ten-thousandths, shown in percent.</summary>
    const int percent = 100;

    [Authored(Plays = "In>Open Out>End")] Animator controllAnimator;
    [Authored] VSBattleVSCutTeamUIController leftTeamController, rightTeamController;
    [Authored] SceneObject winningStreakGroup;
    [Authored] BaseTextBox winningStreakAtkText, winningStreakDefText;
    [Authored] ButtonTouchEvent skip;

    Routine? opening;

    /// <summary>The player has seen enough.</summary>
    public static bool IsSeen { get; private set; }

    protected override void OnCreate()
    {
        // The value is static and outlives the component, so a tap on an earlier cut would
        // otherwise count for this one.
        IsSeen = false;
        CommonUIManager.Instance.RegistEvent(UIEventType.VSBattleVSCutOpen, OnEvent);
        CommonUIManager.Instance.RegistEvent(UIEventType.VSBattleVSCutClose, OnEvent);
    }

    protected override void OnFirstFrame() => skip.clickCallEvent = static _ => IsSeen = true;

    protected override void OnDestroyed()
    {
        // Takes back both registrations of OnCreate, with the same handler, so that the manager
        // does not go on calling a destroyed component.
        CommonUIManager.Instance.RemoveEvent(UIEventType.VSBattleVSCutOpen, OnEvent);
        CommonUIManager.Instance.RemoveEvent(UIEventType.VSBattleVSCutClose, OnEvent);
    }

    void OnEvent(CommonUIManager.EventParameter parameter)
    {
        if (parameter is not VSBattleVSCutUIParameter teams)
            return;
        if (teams.EventType == UIEventType.VSBattleVSCutOpen)
        {
            opening = Start(Open(teams));
            return;
        }
        // Without the stop, Open could still set "In" after "Out" and start the music of a cut
        // that is closing.
        opening?.Stop(); // its pictures may still be coming
        controllAnimator.SetTrigger("Out");
    }

    IEnumerator Open(VSBattleVSCutUIParameter teams)
    {
        var start = VSBattleManager.Instance.pvpBattleStartResponse;
        leftTeamController.Setup(teams.myTeamInfo, start?.userInfo, start?.userRank ?? 0);
        rightTeamController.Setup(teams.enemyTeamInfo, start?.pvpEnemyInfo);
        // The pattern is also false without a response, so the group is hidden then as it is at a
        // streak of 0.
        winningStreakGroup.Active = start is { winningStreak: > 0 };
        var texts = TextManager.Instance;
        // A rate of 1500 is shown as 15; without a response it is 0.
        winningStreakAtkText.SetText(texts.GetStringFormat("PVPHOME_00023_TEXT", (start?.winningStreakAtkRate ?? 0) / percent));
        winningStreakDefText.SetText(texts.GetStringFormat("PVPHOME_00024_TEXT", (start?.winningStreakDefRate ?? 0) / percent));
        // Holds back the animation, music and sound until no statue picture is loading, so it has
        // to come after both Setup calls.
        yield return Wait.While(static () => CommonUIManager.Instance.IsLoading(ImagePoolType.StatueThumnail), "both teams' pictures");
        controllAnimator.SetTrigger("In");
        GameSoundUtil.PlayBGM((int)SoundCueSheet.bgm.BGM_BATTLE_KIVAKI);
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_START);
    }

    [Callable]
    public void CutEnd() => GameSceneSetManager.Instance.DeleteSceneSet("VSBattleVSCutUI");
}

/// <summary>One side: who plays it, and who stands in it.</summary>
public partial class VSBattleVSCutTeamUIController : Component
{
    [Authored]
    public partial class StatueSettings
    {
        public SceneObject statueImg;

        /// <summary>In the order of the types; one for each grade of rarity.</summary>
        public List<SceneObject> types, stars;

        /// <summary>
        /// A missing or invalid statue switches off the picture, all types and all stars, so
        /// nothing of an earlier team stays in the place.
        /// </summary>
        public void Show(BaseStatueInfo? statue)
        {
            bool isThere = statue is { IsValid: true };
            statueImg.Active = isThere;
            if (isThere)
                Thumbnails.ShowWholeStatue(statueImg, statue!.statueId);
            // Types count from 1 and the list from 0: a type of 3 switches on the entry at 2, and
            // a type of 0 none.
            for (int i = 0; i < types.Count; i++)
                types[i].Active = isThere && (int)statue!.statueType == i + 1;
            // A rarity of 3 switches on the stars at 0, 1 and 2.
            for (int i = 0; i < stars.Count; i++)
                stars[i].Active = isThere && i < statue!.rare;
        }
    }

    /// <summary>Left, right, and before them the leader.</summary>
    [Authored] List<StatueSettings> statueSettingsList;

    [Authored] BaseTextBox teamPowerText, teamRankText, teamRankingText, userNameText, userCommentText;
    [Authored] SceneObject teamRankingGroup;

    /// <summary>
    /// Player and enemy come as different classes; both overloads reduce them to the same plain
    /// values, with empty texts and 0 where there is nobody.
    /// </summary>
    public void Setup(TeamInfo? team, UserInfo? player, int ranking) =>
        Setup(team, player?.username ?? "", player?.comment ?? "", player?.userRank ?? 0, ranking);

    public void Setup(TeamInfo? team, PvpEnemyInfo? enemy) =>
        Setup(team, enemy?.enemyName ?? "", enemy?.enemyComment ?? "", enemy?.enemyRank ?? 0, enemy?.rank ?? 0);

    void Setup(TeamInfo? team, string name, string comment, int level, int ranking)
    {
        userNameText.SetText(Text.Literal(name));
        userCommentText.SetText(Text.Literal(comment));
        teamRankText.SetIntegerText(level);
        // A ranking of 0 stands for none, which is also what a missing player or enemy gives.
        teamRankingGroup.Active = ranking > 0;
        teamRankingText.SetText(TextManager.Instance.GetStringFormat("Arena_Place", ranking));
        teamPowerText.SetText(TeamRankTable.NameOf(TeamRankUtil.AnalyzeTeamRank(team).teamRank));
        // Has to match the order of statueSettingsList, which may hold no more than these three
        // places, since its index is used here. Without a team each place is shown empty.
        TeamStatueRole[] places = [TeamStatueRole.Left, TeamStatueRole.Right, TeamStatueRole.Leader];
        foreach (var (i, place) in statueSettingsList.Index())
            place.Show(team?.GetStatueInfo(places[i]));
    }
}
