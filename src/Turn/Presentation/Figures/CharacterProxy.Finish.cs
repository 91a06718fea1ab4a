namespace Qov.dtbattle;

// The blow that ends a battle, and those that end a reversal.
public sealed partial class CharacterProxy
{
    static BattleManager? Battle => BattleProxy.BattleManager;

    /// <summary>The last blow of the battle was for it.</summary>
    bool IsFinishTarget => Manager.FinishTargetHandle == Handle;

    /// <summary>Whose fall ends the battle is seen from near.</summary>
    /// <returns>False if the battle goes on.</returns>
    bool SetChangeFinishCamera(CharacterProxy? attacker, DTStageFinishCameraType finishType)
    {
        var killer = attacker?.User;
        var skill = killer?.GetSkillParameter(killer.LastBattleButtonType);
        if (Battle is not { battleState: BattleState.Result, battleSceneController.IsEnableProcessNextArea: false } battle
            || battle.teamManager.GetTeamType(Handle) != TeamType.Enemy || battle.Judge().JudgeState == JudgeState.Failed
            || skill?.IsProcessType(DTSkillProcessType.CALVORN) == true || !Manager.SetFinishTargetHandle(Handle))
            return false;
        Fighter?.CheckSpecialRetire(killer, skill);
        if (IsOverkill(Handle))
            battle.reversalManager.StartOverKill(hide: true);
        if (battle.reversalManager.IsOverKill())
            return false;
        ChangeFinishCamera(finishType);
        return true;
    }

    /// <summary>Some statues have a last shot of their own.</summary>
    public void ChangeFinishCamera(DTStageFinishCameraType finishType)
    {
        bool isByBlow = finishType == DTStageFinishCameraType.BlowFinish;
        int id = isByBlow ? GameConst.DtBattleStageFinishScriptCameraIdM : GameConst.DtBattleStageFinishScriptCameraIdCheapM;
        bool isSpecial = Fighter is { Status.IsSpecialRetire: true } special
            && CameraManager.Instance.PlayShot(special.GetSpecialRetireCameraId(longExcelCamera: true), Handle);
        if (!isSpecial && !FallsWithOthers)
            CameraManager.Instance.PlayShot(id, Handle, DTCameraMode.StageFinish);
        CameraManager.Instance.SetScriptCameraEnable(false); // no action set takes it away
        BattleUIManager.Instance.battleUIManager?.MakeRoomForFinish();
    }

    /// <summary>A shot of one would cut the others off. Bosses have it to themselves.</summary>
    bool FallsWithOthers
    {
        get
        {
            if (Battle?.teamManager is not { } teams || teams.GetTeamCharacterInfo(Handle) is { attribute: InTeamAttribute.Boss })
                return false;
            int standing = 0;
            foreach (var member in teams.Members(TeamType.Enemy))
                standing += Manager.GetCharacterProxy(member.handle) is { Retired: false } ? 1 : 0;
            return standing > 1;
        }
    }

    /// <summary>The reversal's last turn, and nobody of the enemies is left.</summary>
    public bool IsOverkill(ObjectHandle target) =>
        Battle is { reversalManager: { active: true, activeTurn: 1 } } battle && !battle.battleSceneController.IsEnableProcessNextArea
        && battle.teamManager.GetTeamType(target) == TeamType.Enemy && battle.IsTeamAllDead(TeamType.Enemy);

    /// <summary>Begins the stages of a reversal as the blow is seen that leads to them.</summary>
    /// <returns>True when it ends in its own way.</returns>
    bool OnDamageReversalMode()
    {
        if (Battle is not { reversalManager: { active: true } reversal } battle)
            return false;
        if (battle.characterManager.IsAllDead(reversal.UsedTeamType))
        {
            reversal.EndMode(outPlay: true);
            return false;
        }
        if (reversal.IsOverKillEnd() || IsOverkill(Handle))
        {
            Manager.SetFinishTargetHandle(Handle);
            return true;
        }
        if (reversal.OverKillReservation)
            reversal.StartOverKill(hide: false);
        return false;
    }
}
