/*
 * Answers battle events with numbers on the panels and a pause instead of moving figures.
 * PushEvent lets Play choose a coroutine for the event; the host runs it, and Complete marks the
 * command as done afterwards. Where Play has nothing to wait for, the command is done at once. A
 * skill needs two events in order: its setup stores the results in the controller kept for that
 * handle, and the later act draws them from there.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>A field without figures: whoever acts takes his time, and what he does appears as numbers on the panels.</summary>
/// <param name="host">Runs what takes time.</param>
public sealed class PanelFigures(Component host) : IBattlePresentation
{
    const double WindUp = 0.3, AfterHit = 0.75, Change = 0.35, TurnEnd = 0.5;

    /// <summary>
    /// One controller for each handle, made on first use and kept, so that an act finds the results
    /// which its setup left there.
    /// </summary>
    readonly Dictionary<ObjectHandle, CharacterUIController> numbers = [];

    public void PushEvent(CharacterProxyEventType type, CustomEventMessageData command)
    {
        if (BattleProxy.BattleManager is { } battle && Play(battle, type, command) is { } play)
            host.Start(Complete(play, command));
        else
            command.IsEventComplete = true;
    }

    static IEnumerator Complete(IEnumerator play, CustomEventMessageData command)
    {
        // The command must stay open until the play has ended, for its completion is what marks
        // the event as over.
        yield return play;
        command.IsEventComplete = true;
    }

    IEnumerator? Play(BattleManager battle, CharacterProxyEventType type, CustomEventMessageData command)
    {
        switch (type, command)
        {
            case (CharacterProxyEventType.SkillActSetup, BattleCharacterPlayCommand setup):
                NumbersOf(battle, setup.handle).Init(setup.skillResultList ?? []);
                return null;
            // Stands before the general act: a cut-in that also carries results is only announced,
            // and its numbers are left undrawn here.
            case (CharacterProxyEventType.ActCharacter, BattleCharacterPlayCommand act)
                when act.hashString == GameConst.BattleSkillCutInActionName:
                return Announce(battle, act.handle);
            case (CharacterProxyEventType.ActCharacter, BattleCharacterPlayCommand { skillResultList.Count: > 0 } act):
                return Strike(NumbersOf(battle, act.handle));
            // Matches by the command, whatever the event type. A loss of 0 falls through to null
            // and so completes without a pause.
            case (_, TurnEndCommand { HpLoss: > 0 } end):
                return EndTurn(NumbersOf(battle, end.handle), end);
            case (CharacterProxyEventType.BossIntroduce, BattleCharacterBaseCommand boss):
                return Introduce(battle, boss.handle);
            case (CharacterProxyEventType.ChangeCharacter, CharacterChangeCommand { targetCharacterInfo: not null }):
                return Pause(Change);
        }
        return null;
    }

    CharacterUIController NumbersOf(BattleManager battle, ObjectHandle handle)
    {
        if (!numbers.TryGetValue(handle, out var found))
            numbers.Add(handle, found = new(battle));
        return found;
    }

    static IEnumerator Strike(CharacterUIController results)
    {
        yield return Wait.Seconds(WindUp);
        // Goes through a copy, so the loop holds even if handling a target changes the list.
        foreach (var target in results.Targets.ToList())
            results.OnEndActiveSkillEffect(target);
        results.Init();
        yield return Wait.Seconds(AfterHit);
    }

    static IEnumerator Announce(BattleManager battle, ObjectHandle user)
    {
        battle.ShowHud(BattleUIEventType.ExSpSkillCutScene, new BattleUISpSkillEventCommad { handle = user });
        yield return Wait.While(static () => SpecialSkillScene.IsShown, "a special skill's name");
    }

    static IEnumerator Introduce(BattleManager battle, ObjectHandle boss)
    {
        string name = battle.teamManager.GetTeamCharacterInfo(boss)?.statueInfo.name ?? "";
        battle.ShowHud(BattleUIEventType.BossCutStart, new BattleUICutCommand { showNameLabel = name });
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(ShownBattleSceneController.BossCut),
            "the boss's name");
    }

    static IEnumerator EndTurn(CharacterUIController results, TurnEndCommand change)
    {
        // HpLoss is above 0 here, as Play has checked, and Heals alone decides the direction: 120
        // is drawn as a heal of -120 or as damage of 120.
        if (change.Heals)
            results.OnHealDrawOnly(change.handle, -change.HpLoss);
        else
            results.OnDamageDrawOnly(change.handle, change.HpLoss);
        yield return Wait.Seconds(TurnEnd);
    }

    static IEnumerator Pause(double seconds)
    {
        yield return Wait.Seconds(seconds);
    }
}
