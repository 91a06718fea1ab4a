/*
 * Carries out battle-wide changes and times the pauses among them. HandleMode sorts each command
 * to a handler, which passes it on to the proxies, the battle's managers and the camera. A
 * reversal ends in two steps: FinishReversal starts the finish, the pause and the enemies' deaths;
 * then OnFrame counts the pause down through UpdatePause until EndReversalPause closes the finish
 * and sets the last shot. Both steps share FinishTargetHandle, and one countdown at a time lives
 * in pauseTime and pauseEndCollback.
 */
using System.Collections;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

// States that change everybody at once: a reversal and its end, time that stands still or is skipped, pauses.
public partial class CharacterProxyManager : ISkillEffects
{
    /// <summary>So long everybody stands still before a reversal ends.</summary>
    const float FinishPauseSec = 1;

    float pauseTime;
    Action? pauseEndCollback;

    /// <summary>Whose fall the last shot shows; none until a blow has decided it.</summary>
    public ObjectHandle FinishTargetHandle { get; set; }

    static BattleManager? Battle => BattleProxy.BattleManager;

    /// <summary>
    /// The last two cases share one command class, so only the event type tells them apart. A
    /// command that fits no case does nothing.
    /// </summary>
    void HandleMode(CharacterProxyEventType type, CustomEventMessageData command, CharacterProxy? proxy)
    {
        switch (command)
        {
            case ReversalModeCommand reversal: OnReversalCharacter(reversal); break;
            case TimeStopModeCommand stop: OnTimeStopCharacter(stop, proxy); break;
            case TimeSkipModeCommand { enable: true } skip: Battle?.timeSkipManager.OnPlayEffect(skip.handle, time: 0); break;
            case TimeSkipModeCommand: Battle?.timeSkipManager.OnStopEffect(); break;
            // This pause has no countdown of its own: it leaves pauseTime alone and holds the time
            // stop's update as well.
            case SpSkillPauseCommand { pauseFlag: var paused }:
                SetAllSpSkillPause(paused);
                Battle?.timeStopManager.PauseTimeStopUpdate = paused;
                break;
            case AllCharaPauseCommand pause: PauseAll(pause.pauseTime, pause.endCollback); break;
            case BattleCharacterBaseCommand when type == OverKillFinish: FinishReversal(); break;
            case BattleCharacterBaseCommand when type == TimeSkipCansel: command.Until = OnTimeSkipCansel(); break;
        }
    }

    // A reversal

    void OnReversalCharacter(ReversalModeCommand command)
    {
        if (Battle is not { } battle)
            return;
        foreach (var member in battle.teamManager.Members(command.useTeam))
        {
            if (GetCharacterProxy(member.handle) is not { } proxy)
                continue;
            // Only a leader or boss carries the mode's effect, while each member not known to be
            // dead is marked below. With drawFlag false both are taken back, by Non here and by
            // false there.
            if (member.attribute is InTeamAttribute.Leader or InTeamAttribute.Boss)
                proxy.SetReversalMode(command.drawFlag ? command.effectType : ReversalType.Non, command.isLoopStart, command.outPlay);
            if (battle.GetCharacter(member.handle) is not { IsDead: true })
                proxy.SetReversalChara(command is { drawFlag: true, effectType: ReversalType.Reversal }, command.outPlay);
        }
        Each(static proxy => proxy.OnBuffAbnormalityReflesh(outPlay: true, resume: false));
        bool isFinish = command is { drawFlag: true, effectType: ReversalType.FinishA or ReversalType.FinishB };
        if (!battle.timeSkipManager.IsPlayEffect())
            battle.ShowHud(isFinish ? BattleUIEventType.HideMap : BattleUIEventType.ShowMap);
        CameraManager.Instance.SetReversalMode(command.drawFlag);
    }

    /// <summary>The best one to look at as the battle ends: a boss before all others, then whom the player aimed at.</summary>
    /// <returns>False if the one before is the better one.</returns>
    public bool SetFinishTargetHandle(ObjectHandle handle)
    {
        if (Battle is not { } battle)
            return false;
        // The one before stays only if he is a boss or the player's target, and even then a boss
        // replaces him. Starting from none with three ordinary enemies, the second being selected:
        // the first is taken, the second replaces him, the third is refused.
        bool isBetter = FinishTargetHandle.Invalid || IsBoss(handle)
            || (!IsBoss(FinishTargetHandle) && FinishTargetHandle != battle.SelectTargetHandle);
        if (isBetter)
            FinishTargetHandle = handle;
        return isBetter;

        bool IsBoss(ObjectHandle who) => battle.teamManager.GetTeamCharacterInfo(who) is { attribute: InTeamAttribute.Boss };
    }

    /// <summary>The last blow of a reversal: everybody stands still in it, then all enemies fall at once.</summary>
    public void FinishReversal()
    {
        if (Battle is not { reversalManager: { active: true } reversal } battle || reversal.IsOverKillFinish())
            return;
        // Both end before the finish starts, since AddRetire hands falls to the time stop for as
        // long as one runs.
        battle.timeStopManager.DirectEndTimeStop(true);
        battle.timeSkipManager.DirectEndTimeSkip(true);
        // EndReversalPause reads this choice back from finishType to pick the camera. Without a
        // character for the handle it is FinishB.
        bool isByBlow = battle.GetCharacter(FinishTargetHandle) is { IsDeadForActor: true };
        reversal.StartFinish(isByBlow ? FinishType.FinishA : FinishType.FinishB, FinishTargetHandle);
        PauseAll(FinishPauseSec, EndReversalPause);
        PlayFinishDeaths();
    }

    public void PlayFinishDeaths()
    {
        foreach (var enemy in Members(TeamType.Enemy))
            if (GetCharacterProxy(enemy.handle) is { DieActionFlag: false } standing)
                standing.StartPlayDead(AttackReactionType.DIE_DOWN);
    }

    void EndReversalPause()
    {
        if (Battle is not { } battle)
            return;
        bool isByBlow = battle.reversalManager.finishType == FinishType.FinishA;
        // The target may have lost his proxy during the pause, so another is sought among the
        // enemies who haven't retired. If there is still none, the camera is left as it is.
        if (GetCharacterProxy(FinishTargetHandle) is null)
            foreach (var enemy in battle.teamManager.Members(TeamType.Enemy))
                if (GetCharacterProxy(enemy.handle) is { Retired: false })
                    SetFinishTargetHandle(enemy.handle);
        battle.reversalManager.EndFinish();
        var finish = isByBlow ? DTStageFinishCameraType.BlowFinish : DTStageFinishCameraType.CheapFinish;
        GetCharacterProxy(FinishTargetHandle)?.ChangeFinishCamera(finish);
    }

    // Pauses

    /// <summary>One that runs already is replaced; what was to follow it happens now.</summary>
    void PauseAll(float seconds, Action? then)
    {
        // Kept aside because the field is overwritten, and called last, when the new pause is
        // fully in place. The seconds must be above zero, as UpdatePause doesn't count down or end
        // anything else.
        var before = pauseEndCollback;
        SetAllSpSkillPause(true);
        pauseTime = seconds;
        pauseEndCollback = then;
        before?.Invoke();
    }

    void UpdatePause(float deltaTime)
    {
        // With 1 second and frames of 0.4 the rest is 0.6, then 0.2, then below zero, so the third
        // frame ends the pause. At zero nothing is counted.
        if (pauseTime <= 0 || (pauseTime -= deltaTime) > 0)
            return;
        pauseTime = 0;
        var then = pauseEndCollback;
        // Emptied, and the pause lifted, before the call: a callback may start a new pause, which
        // would otherwise be wiped out here or find this callback still waiting and run it again.
        pauseEndCollback = null;
        SetAllSpSkillPause(false);
        then?.Invoke();
    }

    void SetAllSpSkillPause(bool paused)
    {
        foreach (var proxy in Proxies)
            proxy.SetSpSkillPause(paused);
    }

    // Time

    void OnTimeStopCharacter(TimeStopModeCommand command, CharacterProxy? stopper)
    {
        if (command.effectDrawFlag)
            stopper?.SetTimeStopMode(command.drawFlag, command.loopPlay, command.outPlay);
        // Stands still whoever is neither retiring nor exempt by the time stop manager. With
        // enable false, or without a battle, the value is false for all, which releases them.
        for (int i = Proxies.Count - 1; i >= 0; i--)
            Proxies[i].SetBeginTimeStopPause(command.enable && !retireList.Contains(Proxies[i].Handle) // the battle waits for his fall
                && Battle?.timeStopManager.IsTimeStopCharacter(Proxies[i].Handle) == false);
    }

    /// <summary>Somebody came who keeps the others from skipping time: they see that it fails.</summary>
    IOperation? OnTimeSkipCansel()
    {
        if (Battle is not { timeSkipManager: { TimeSkipTurnRunning: true } skips } battle)
            return null;
        // The player's side is asked first, the enemy's only if it has nobody with a proxy.
        var skipper = GetCharacterProxy(skips.GetTimeSkipCanselCharacter(TeamType.Player))
            ?? GetCharacterProxy(skips.GetTimeSkipCanselCharacter(TeamType.Enemy));
        if (skipper is null)
            return null;
        skipper.RequestChangeActionSet(GameConst.BattleDtTimeSkipCanselActionName, 1,
            battle.GetCharacter(skipper.Handle)?.PairHandle ?? default, CharacterProxy.Nobody);
        // Becomes the command's Until, so the command isn't complete before this is.
        return skipper.UntilActed();
    }

    // What numbers and texts bring with them

    void ISkillEffects.OnHeal(ObjectHandle target) => GetCharacterProxy(target)?.OnHeal();
    void ISkillEffects.OnErace(ObjectHandle target) => GetCharacterProxy(target)?.OnErace();
    void ISkillEffects.OnPlayBufEffect(ObjectHandle target, CharacterAffectBuff buff) => GetCharacterProxy(target)?.OnPlayBufEffect(buff);
}
