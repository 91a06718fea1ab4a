/*
 * Follows a battle by reading the game's singletons at each call of Look(), which returns null
 * until there is a verdict. While the fight runs, Look() refreshes the team's share of life, tells
 * changes of area, fighter and scene, and visits the main characters through its second overload,
 * which adds up hit points and tells arrivals and falls. Fields keep what the previous call saw,
 * so that only changes are told. Missions() and LifeLeft hand out what Look() stored last.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using GwSystem.GwObject;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Watches an action battle: who comes, who strikes whom down, and how the team does.</summary>
sealed class ActionWatch(Player player, Options options, Action<string>? save) : FightWatch(player, options, save)
{
    readonly HashSet<ObjectHandle> known = [];

    readonly Hand? hand = options.Hand is { } script ? new(player, script) : null;

    /// <summary>The team fights by itself, unless somebody plays it, and the result is read.</summary>
    string[] Tapped => BattleManager.Instance.AutoMode == hand is null ? ["resultEndButton", "touchArea"] : ["autoButton"];

    /// <summary>
    /// Starts at -1 so that index 0 already counts as a change and the first area is told.
    /// </summary>
    int area = -1;

    bool isInScene;

    /// <summary>Of everybody, friend and foe.</summary>
    long hp;

    /// <summary>Of the team, as it was last seen.</summary>
    double life = 1;

    /// <summary>Who fights for each team now.</summary>
    readonly Dictionary<TeamManager.TeamType, CharacterObject> inPlay = [];

    /// <summary>How a match stands.</summary>
    VSJudgeState match = VSJudgeState.Success;

    static VorlanQuestManager Quests => VorlanQuestManager.Instance;

    protected override bool IsInFight => Fight.State == BattleSceneState.Run;

    protected override void Begin(Fight fight)
    {
        fight.UntilActs();
        if (!Fight.IsVersus || hand is not null)
            return;
        BattleManager.Instance.AutoMode = true; // a match has no button for it
        VSData.MyTeam?.GetControllerCharacter()?.RunAI(true);
    }

    /// <summary>The quest is forgotten once its result was read.</summary>
    (IReadOnlyList<StarInfo>, string) missions = ([], "");

    protected override (IReadOnlyList<StarInfo>, string) Missions() => missions;

    protected override string? Look()
    {
        // Comes before the match is read again, so the verdict rests on the judgement an earlier
        // call kept. Without match data that stays at its initial Success, so a quest that gets
        // here counts as won; its defeat is returned at Continue below.
        if (Fight.State == BattleSceneState.Stop) // the result was read
            return match == VSJudgeState.Success ? Won : Lost;
        match = VSBattleSceneManager.Instance.vsData?.VSBattleJudgeManager.LastJudgementState ?? match;
        // Only the first button that can be tapped gets a tap in one call. As long as AutoMode
        // doesn't fit, on without a hand and off with one, the auto button is the only candidate.
        if (Tapped.FirstOrDefault(Player.CanTap) is { } button)
            Player.Tap(button);
        if (Fight.State == BattleSceneState.Continue)
            return Lost;
        if (Fight.State != BattleSceneState.Run)
        {
            // Copied at each call outside Run while the quest is still there, so the last copy
            // outlives it.
            if (Quests.vorlanQuest?.stageInfo?.starList is { } asked)
                missions = (asked, BattleManager.Instance.battleLog.GetClearMissionListStr(asked));
            return null;
        }
        hand?.Play();
        // Members with 300 of 400 and 100 of 400 left give 0.5. An empty team gives 0 / 1 = 0
        // instead of a division by zero.
        life = Members.Sum(static one => (double)one.GetHp()) / Math.Max(1, Members.Sum(static one => (double)one.GetHpMax()));
        if (Quests.vorlanQuest is { } quest && Quests.currentAreaIdx != area)
        {
            area = Quests.currentAreaIdx;
            Tell($"area {area + 1} of {quest.areaInfoList.Count}");
        }
        TellChange(TeamManager.TeamType.MyTeam);
        TellChange(TeamManager.TeamType.EnemyTeam);
        TellScene();
        // The total is built anew by Look(handle, character) during the walk, so it must start
        // from 0. A blow and a healing of the same size between two calls cancel out and don't
        // reach GoOn().
        long before = hp;
        hp = 0;
        GameObjectManager.Instance.CheckAllObject((handle, item) =>
        {
            if (item is CharacterObject { IsMainCharacter: true } character)
                Look(handle, character);
            return true;
        }, GameObjectManager.ObjectType.Normal);
        if (hp != before)
            GoOn();
        return null;
    }

    protected override IEnumerable<(string, Vector3)> Shown
    {
        get
        {
            const float Fighting = 5;
            if (TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam)?.GetControllerCharacter() is not { } hero)
                yield break;
            var enemy = hero.TargetObject;
            yield return ($"{hero.ModelId}", hero.Position + Vector3.UnitY);
            if (enemy.Exists() && Vector3.Distance(enemy.Position, hero.Position) < Fighting)
                yield return ("his target", enemy.Position + Vector3.UnitY);
        }
    }

    void TellChange(TeamManager.TeamType side)
    {
        if (TeamManager.Instance.GetTeam(side)?.GetControllerCharacter() is not { } now || inPlay.GetValueOrDefault(side) == now)
            return;
        // The first fighter seen on a side is only noted, since nobody was replaced.
        if (inPlay.ContainsKey(side))
            Tell($"{now.ModelId} steps in");
        inPlay[side] = now;
    }

    /// <summary>When to film it.</summary>
    void TellScene()
    {
        bool wasInScene = isInScene;
        // Told only in the call that first sees the pause; it has to be seen ended before another
        // one is told.
        isInScene = PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleSpecialSkillPause);
        if (isInScene && !wasInScene)
            Tell("a special skill");
    }

    void Look(ObjectHandle handle, CharacterObject character)
    {
        hp += character.Status?.GetHp() ?? 0;
        Takes?.Follow(handle, character);
        if (character.Object.ActiveInHierarchy)
            Sight?.LookAtFeet(Second, $"{character.ModelId}", character.Position);
        if (character.Side == CharacterSide.Enemy && known.Add(handle))
            Tell($"{character.ModelId} comes in");
        if (character.Status?.IsDead() == true && Fallen.Add(handle))
            Tell($"{character.ModelId} falls   {Team}");
    }

    protected override string Describe()
    {
        var all = new StringBuilder($"{Fight.State}, {BattleManager.Instance.mode}, pause {PauseManager.Instance.Causes}");
        GameObjectManager.Instance.CheckAllObject((_, item) =>
        {
            if (item is CharacterObject { Object.Active: true } one)
                all.Append(CultureInfo.InvariantCulture,
                    $"\n  {one.ModelId} {one.Status?.GetHp()} HP at {one.Position:0.0}, ").Append(one.ActionController?.machine.Template)
                    .Append(", ").Append(one.Mind?.Behaviour).Append(one.Status?.IsTimeStop() == true ? ", in stopped time" : "")
                    .Append(one.ActionController?.ActionPause == true ? ", held" : "");
            return true;
        }, GameObjectManager.ObjectType.Normal);
        return all.ToString();
    }

    protected override double LifeLeft => life;

    /// <summary>How much each of them still bears.</summary>
    static string Team => string.Join(' ', Members.Select(static one => one.GetHp()));

    /// <summary>
    /// A missing list counts as empty, and OfType() drops units without a character or status, so
    /// callers need no null checks.
    /// </summary>
    static IEnumerable<CharacterStatus> Members =>
        (TeamManager.Instance.GetManageCharacterList() ?? []).Select(static unit => unit.Character?.Status).OfType<CharacterStatus>();
}
