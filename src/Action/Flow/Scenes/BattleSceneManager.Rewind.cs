/*
 * Turns a running battle back to its backup behind a closed wipe. BattleBackToSaveTime starts the
 * routine, which clears what is in flight, loads the backup, puts both teams at their start places
 * and lets characters and gimmicks forget. The state is BattleEvent meanwhile, so OnRun judges
 * nothing until Run returns at the end.
 */
using GwSystem.GwGraphics;
using System.Collections;
using static Qov.BattleManager;

namespace Qov;

/// <summary>A battle is turned back to where it was stored.</summary>
/// <param name="targetCharaList">Who remembers nothing of what has happened since.</param>
public readonly record struct BattleRewind(BattleBackToSaveTimeType type, IReadOnlyList<ObjectHandle> targetCharaList);

// Time turned back.
public abstract partial class BattleSceneManager<T>
{
    Routine? rewinding;

    /// <summary>Of several at once, the last one counts.</summary>
    public void BattleBackToSaveTime(BattleRewind rewind)
    {
        // BattleEvent is allowed because a rewind under way has set it; otherwise a later one
        // couldn't replace it.
        if (state is not (BattleSceneState.Run or BattleSceneState.BattleEvent))
            return;
        // Left running, the older routine could set Run while the newer one is still at work.
        rewinding?.Stop();
        rewinding = HostComponent.Start(OnBattleBackToSaveTime(rewind));
    }

    IEnumerator OnBattleBackToSaveTime(BattleRewind rewind)
    {
        Enter(BattleSceneState.BattleEvent, Mode.InBattleEvent);
        yield return Wipe.Close();
        var battle = BattleManager.Instance;
        battle.timeStopManager.EndAllTimeStop();
        BulletManager.Instance.KillAllBullets();
        EffectManager.Instance.StopAllOrphanEffect();
        GameObjectSpawnManager.Instance.DisposeAllDeadSpawnObj();
        BattleBackup.LoadBackToSaveTime(battle.battleBackup, rewind);

        // No yield may stand inside this loop, since a span can't live across one in an iterator.
        foreach (var (type, start) in (ReadOnlySpan<(TeamManager.TeamType, string)>)[
            (TeamManager.TeamType.MyTeam, GameConst.MapPointPlayerStartParentObjectName),
            (TeamManager.TeamType.EnemyTeam, GameConst.MapPointEnemyStartParentObjectName)])
        {
            if (TeamManager.Instance.GetTeam(type) is not { } team)
                continue;
            // A guest in control who isn't among the targets gives it up before the team is
            // placed.
            if (team.GetControllerCharacter() is { UsableStatue: true } guest && !rewind.targetCharaList.Contains(guest.Handle))
                team.ResetCurrentControlUnit();
            BattleSceneUtil.SetTeamMemberStartPos(team, start, simple: true);
            team.ExecAllTeamMember(Forget);
        }
        GameObjectSpawnManager.Instance.ResetSpawnPosition();
        GameObjectSpawnManager.Instance.ExecSpawnObject(Forget);
        MapGimmickObjectManager.Instance.OnBattleTimeBackAllObject(Forget);
        yield return Wipe.Open();
        Enter(BattleSceneState.Run, Mode.Battle);

        void Forget(CharacterObject character)
        {
            BattleSceneUtil.RestartAI(character);
            character.OnBattleTimeBack(rewind.type, rewind.targetCharaList);
        }
    }
}
