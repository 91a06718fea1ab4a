/*
 * Steers and reports a battle of turns. Begin waits for the first turn and sets the speed; Look
 * then presses the wanted buttons, moves the camera, and tells of new actors, reversals and falls,
 * until it returns how the battle ended. The queue of presses decides who plays: while it holds
 * numbers they are tapped one per turn, and once it is empty the battle is set to go on by itself.
 * What was last seen is kept in fields, so that a state that lasts is told only once.
 */
using System.Numerics;
using GwSystem.GwObject;
using Qov.dtbattle;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Watches a battle of turns: who acts, who falls. It uses every reversal.</summary>
sealed class TurnWatch(Player player, Options options, Action<string>? save) : FightWatch(player, options, save)
{
    readonly Queue<int> presses = new(options.Press);
    ObjectHandle actor;
    /// <summary>
    /// No area has this index, so the first one is told as well.
    /// </summary>
    int area = -1;
    (int, int) answered;
    bool hasFinished;

    /// <summary>
    /// Without a battle the pattern fails, so this is false then too.
    /// </summary>
    protected override bool IsInFight => !LoadingManager.Instance.IsLoading
        && Fight.Battle is { nextSceneControllType: NextSceneControllType.None or NextSceneControllType.Stay };

    protected override void Begin(Fight fight)
    {
        // A team that fought by itself in the last battle begins so.
        fight.Until(static () => Fight.IsAsked || IsOver || Fight.Battle is { IsAutoPlay: true, Actor.Valid: true }, "the first turn");
        if (Options.IsDouble)
            BattleProxy.SendEvent(BattleProxyEventType.SpeedModeChanged, new EventMessageData((long)SpeedMode.Double));
        if (presses.Count == 0)
            GoOnByItself();
    }

    /// <summary>What the player was asked to do; then he goes on by himself. Who can't do it strikes, and the next one is asked.</summary>
    void Press(dtbattle.BattleManager battle)
    {
        // The game may still ask after a tap. The turn's number and the player's handle tell
        // whether this is the same question: after a tap in turn 3 for handle 7, nothing is
        // pressed until one of the two differs.
        if (!Fight.IsAsked || (battle.Blackboard.TotalTurnNum, battle.InputPlayerHandle.Id) == answered)
            return;
        // Only looks at the number; it leaves the queue when its button is tapped. If 2 is wanted
        // but can't be tapped, button 0 is, and 2 is tried again at the next question. If neither
        // can be tapped, nothing is marked as answered and the next look tries again.
        if (!presses.TryPeek(out int wanted))
            GoOnByItself();
        else if (Player.CanTap(Button(wanted)))
            Tap(presses.Dequeue());
        else if (Player.CanTap(Button(0)))
            Tap(0);

        void Tap(int number)
        {
            Player.Tap(Button(number));
            answered = (battle.Blackboard.TotalTurnNum, battle.InputPlayerHandle.Id);
        }
        static string Button(int number) => $"skillButtonControllerList/button[{number}]";
    }

    static void GoAround(ObjectHandle who, float turn, float height, float metres)
    {
        // Whoever has no figure leaves the camera as it is.
        if (CharacterProxyManager.Instance.GetObject(who, ObjectType.Character) is not { } figure)
            return;
        dtbattle.CameraManager.Instance.SetFreeCameraParam(figure.Position + Vector3.UnitY, turn, height, metres);
        dtbattle.CameraManager.Instance.LookFreely();
    }

    static void GoOnByItself() => BattleProxy.SendEvent(BattleProxyEventType.AutoModeChanged, new EventMessageData((long)AutoMode.On));

    /// <summary>
    /// Only those whom the camera's present shot includes and who are visible; the point is one
    /// metre above their position, not at their feet.
    /// </summary>
    protected override IEnumerable<(string, Vector3)> Shown =>
        from proxy in CharacterProxyManager.Instance.Proxies
        where dtbattle.CameraManager.Instance.HasPart(proxy.Handle) && proxy.GetCharacterObject() is { Visible: true }
        select (proxy.CharacterId, CharacterProxyManager.Instance.GetObject(proxy.Handle, ObjectType.Character)!.Position + Vector3.UnitY);

    protected override (IReadOnlyList<StarInfo>, string) Missions()
    {
        // Without a battle, a stage or a star list there are no missions, and the text is empty.
        var missions = Fight.Battle?.sceneControllData.GetStageInfo()?.starList ?? [];
        return (missions, Fight.Battle?.battleLogManager.GetClearMissionStr(missions) ?? "");
    }

    /// <summary>A team may fall before it has had a turn.</summary>
    static bool IsOver => Fight.Battle?.nextSceneControllType
        is NextSceneControllType.Result or NextSceneControllType.Failed or NextSceneControllType.ContinueCheck;

    /// <summary>
    /// Null means that the battle goes on. Only Result counts as won; a failure, the question
    /// whether to continue, and a missing battle are all lost.
    /// </summary>
    protected override string? Look()
    {
        if (Fight.Battle is not { } battle || IsOver)
            return Fight.Battle?.nextSceneControllType == NextSceneControllType.Result ? Won : Lost;
        Press(battle);
        if (Options.Around is [var turn, var height, var metres])
            GoAround(battle.Actor, turn, height, metres);
        // An invalid handle is stored too, though not told. So if the same fighter acts again
        // after such a pause, that is a new turn and is told again.
        if (battle.Actor != actor)
        {
            actor = battle.Actor;
            if (actor.Valid)
                TellTurn(battle);
        }
        // Told only when it changes from false to true; storing the value each time lets a later
        // reversal be told too.
        bool finishes = battle.reversalManager.IsOverKillFinish();
        if (finishes && !hasFinished)
            Tell("the reversal ends in its own way");
        hasFinished = finishes;
        if (Takes is not null)
            Follow(Takes, battle);
        // Add is false for those already in the set, so a fall is told once although the dead stay
        // dead in later looks.
        foreach (var member in battle.teamManager.Members())
            if (battle.GetCharacter(member.handle) is { IsDead: true } && Fallen.Add(member.handle))
                Tell($"{Name(battle, member.handle)} falls");
        return null;
    }

    /// <summary>
    /// Needs the actor field to be set already, as Look does. The area's index counts from zero,
    /// hence the one added for the reader.
    /// </summary>
    void TellTurn(dtbattle.BattleManager battle)
    {
        if (battle.battleSceneController.currentAreaIdx != area)
        {
            area = battle.battleSceneController.currentAreaIdx;
            string teams = $"{Names(battle, dtbattle.TeamType.Player)} against {Names(battle, dtbattle.TeamType.Enemy)}";
            Tell($"area {area + 1} of {battle.battleSceneController.areaMaxNum}   {teams}");
        }
        bool isPlayers = battle.teamManager.GetTeamType(actor) == dtbattle.TeamType.Player; // only he may begin one
        if (isPlayers && battle.reversalManager.CanUseReversalMode())
        {
            BattleProxy.SendEvent(BattleProxyEventType.ReversalUse, true);
            Tell("a reversal begins");
        }
        Tell($"{Name(battle, actor)} acts");
    }

    /// <summary>
    /// Turns the state of each member into the move that Takes expects. A fall goes before a skill,
    /// and a skill before merely having the turn.
    /// </summary>
    static void Follow(Takes takes, dtbattle.BattleManager battle)
    {
        foreach (var member in battle.teamManager.Members())
        {
            if (CharacterProxyManager.Instance.GetCharacterProxy(member.handle) is not { } proxy)
                continue;
            // Empty for the one whose turn it is, since his move isn't known yet; null for the
            // others, which lets a running take end soon.
            string? move = battle.Actor == member.handle ? "" : null;
            if (proxy.DieActionFlag)
                move = Takes.Fall;
            else if (proxy.CurrentActionSetIsSkill)
                move = $"{battle.GetCharacter(member.handle)?.LastBattleButtonType}";
            takes.Follow(member.handle, $"{proxy.CharacterId}", move);
        }
    }

    /// <summary>
    /// One entry per proxy, with its current action and those states that hold, to show what each
    /// figure is busy with.
    /// </summary>
    protected override string Describe() => string.Join("; ", CharacterProxyManager.Instance.Proxies.Select(static proxy =>
    {
        (string Word, bool Holds)[] states =
        [
            ("held", proxy.ActionPause), ("in stopped time", proxy.PauseTimeStop), ("retired", proxy.Retired),
            ("dying", proxy.DieActionFlag),
        ];
        var words = states.Where(static state => state.Holds).Select(static state => state.Word);
        return $"{proxy.CharacterId} {proxy.CurrentActionSetId} {string.Join(' ', words)}";
    }));

    static string Name(dtbattle.BattleManager battle, ObjectHandle handle) =>
        battle.teamManager.GetTeamCharacterInfo(handle)?.statueInfo.statueId ?? "nobody";
    static string Names(dtbattle.BattleManager battle, dtbattle.TeamType team) =>
        string.Join(' ', battle.teamManager.Members(team).Select(static member => member.statueInfo.statueId));
}
