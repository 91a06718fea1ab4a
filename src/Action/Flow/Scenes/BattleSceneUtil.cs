using System.Collections;
using System.Numerics;
using static Qov.TeamManager;

namespace Qov;

/// <summary>What battles against enemies and against players share: placing, showing and putting away those who fight.</summary>
public static partial class BattleSceneUtil
{
    static readonly string[] places = ["01", "02", "03"];

    /// <summary>The points of a map object that exist, in their order.</summary>
    static List<SceneObject> PointsOf(string positionRootName)
    {
        var root = Scenes.FindObject(positionRootName);
        return [.. places.Select(name => root?.Find(name)).OfType<SceneObject>()];
    }

    static void Place(CharacterObject character, SceneObject point)
    {
        character.Position = point.Position;
        character.Rotation = point.Rotation;
    }

    public static void SetControllTeamMemberStartPos(TeamController? teamController, string positionRootName)
    {
        if (teamController?.GetCurrentTeamControllerCharacter() is { } character && PointsOf(positionRootName) is [var first, ..])
            Place(character, first);
    }

    /// <param name="simple">They only change their place.</param>
    public static void SetTeamMemberStartPos(TeamController? teamController, string positionRootName, bool simple)
    {
        if (teamController is null || PointsOf(positionRootName) is not [var first, ..] points)
            return;
        var members = teamController.GetManageCharacterList();
        for (int i = 0; i < members.Count && i < points.Count; i++)
        {
            if (members[i].Character is not { } character)
                continue;
            Place(character, points[i]);
            if (!simple)
                StandReady(character, !members[i].IsDead);
        }
        teamController.ExecUsableTeamMember(character => Place(character, first));
    }

    static void StandReady(CharacterObject character, bool isAlive)
    {
        foreach (var one in (ReadOnlySpan<CharacterObject?>)[character, character.PairCharacter])
        {
            one?.Object.Active = isAlive;
            if (isAlive)
                one?.ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.ActionFlow);
        }
    }

    /// <summary>At the end of an area the winners stand where the map wants them.</summary>
    public static void SetTeamMemberResultPos(TeamController teamController)
    {
        var root = Scenes.FindObject(GameConst.MapPointResultParentObjectName);
        for (int i = 0; i < Math.Min(places.Length, teamController.GetTeamMemberNum()); i++)
            if (teamController.GetUnitCharacter(i) is { } character && root?.Find(places[i]) is { } point)
                Place(character, point);
    }

    /// <summary>They pose, one after the other.</summary>
    public static void InitCharacterIntroduce(TeamController? teamController)
    {
        for (int i = 0; i < teamController?.GetTeamMemberNum(); i++)
            if (teamController.GetUnitCharacter(i) is { } character && character.Status?.IsDead() == false)
                character.ChangeActionSetDirect(GameConst.BattleStartActionName, i, ActionSetPriority.ActionFlow);
    }

    /// <summary>Nothing that was begun in an area goes on in the next.</summary>
    public static void ResetBattleStatueActionOnLoad(TeamController? teamController)
    {
        BattleManager.Instance.timeStopManager.EndAllTimeStop();
        BulletManager.Instance.KillAllBullets();
        teamController?.ExecAllTeamMember(ResetBattleStatueAction);
    }

    public static void ResetBattleStatueAction(CharacterObject character)
    {
        foreach (var one in (ReadOnlySpan<CharacterObject?>)[character, character.PairCharacter])
        {
            one?.DisposeSkillCreateCharacter();
            one?.Object.Active = false;
        }
    }

    public static void RestartAI(CharacterObject character)
    {
        if (!character.IsRunningAI)
            return;
        character.RunAI(false);
        character.RunAI(true);
    }

    /// <summary>The last blow against a boss, once more from near.</summary>
    public static IEnumerator PlayBattleFinishCharaCut(CharacterObject targetChara, bool longExcelCamera)
    {
        if (CameraManagerProxy.CurrentManager is not { } camera)
            yield break;
        camera.SetBattleCameraPosDefault();
        var seen = Vector3.Transform(camera.GetPosition() - targetChara.Position, Quaternion.Inverse(targetChara.Rotation));
        camera.SetScriptCameraInfo(targetChara.GetEndExcelCameraId(longExcelCamera), targetChara.Handle, rotateInverse: seen.X < 0);
        yield return PlayShot();
    }

    /// <summary>The shot that was set, to its end.</summary>
    /// <param name="begun">Runs as soon as the camera stands.</param>
    public static IEnumerator PlayShot(IEnumerator? begun = null)
    {
        CameraManagerProxy.CurrentManager?.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS);
        yield return begun;
        yield return Wait.Until(static () => CameraManagerProxy.CurrentManager?.CheckScriptCameraPlayEnd() != false, "a scripted camera");
    }

    /// <summary>Turns the running battle back to where it was stored.</summary>
    public static void BattleBackToSaveTime(BattleRewind rewind)
    {
        if (BattleManager.Instance.vsMode)
            VSBattleSceneManager.Instance.BattleBackToSaveTime(rewind);
        else if (BattleManager.Instance.battleMode == BattleManager.BattleMode.Vorlan)
            VorlanQuestManager.Instance.BattleBackToSaveTime(rewind);
    }
}
