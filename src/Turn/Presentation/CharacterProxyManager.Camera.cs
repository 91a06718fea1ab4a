/*
 * Turns a requested camera mode into a call on the shared CameraManager and works out which
 * figures the picture must hold. ChangeCameraMode is the switchboard; number picks the finish
 * camera or the shot and means nothing to the other modes. Overview framing takes its subjects
 * from SeenTargets, while the focus view takes the front of both teams.
 */
using System.Runtime.InteropServices;

namespace Qov.dtbattle;

// From where the fight is seen.
public partial class CharacterProxyManager
{
    void ChangeCameraMode(DTCameraMode mode, CameraInterpolationMode interpolation, int number, CharacterProxy proxy)
    {
        switch (mode)
        {
            case DTCameraMode.Overview: CameraManager.Instance.Look(SeenTargets(proxy), [proxy.Handle], interpolation); break;
            case DTCameraMode.Focus: SetForcusCamera(interpolation); break;
            case DTCameraMode.StageFinish: proxy.ChangeFinishCamera((DTStageFinishCameraType)number); break;
            case DTCameraMode.ScriptCamera: CameraManager.Instance.PlayShot(number, proxy.Handle); break;
            case DTCameraMode.Free: CameraManager.Instance.LookFreely(); break;
        }
    }

    /// <summary>Whoever helps his whole team is seen with all of it.</summary>
    ReadOnlySpan<ObjectHandle> SeenTargets(CharacterProxy proxy)
    {
        // The span of targets is used as it is unless the actor is his own sole target and has
        // results. With targets [A] and results for A, B and C of his team, all three are
        // returned.
        if (proxy.CurrentSkillTargetList is not [var only] || only != proxy.Handle || proxy.CurrentSkillResult is not { } results)
            return CollectionsMarshal.AsSpan(proxy.CurrentSkillTargetList);
        var team = Battle?.teamManager.GetTeamType(only);
        seen.Clear();
        foreach (var result in results)
            if (result.targetHandle.Valid && Battle?.teamManager.GetTeamType(result.targetHandle) == team)
                AddSeen(result.targetHandle);
        AddSeen(only);
        return CollectionsMarshal.AsSpan(seen);

        void AddSeen(ObjectHandle target)
        {
            if (!seen.Contains(target))
                seen.Add(target);
        }
    }

    /// <summary>
    /// Reused by each call of SeenTargets, so a span handed out earlier no longer holds its figures
    /// once the next call clears the list.
    /// </summary>
    readonly List<ObjectHandle> seen = new(MostInATeam);

    /// <summary>Both teams in the picture.</summary>
    public void SetForcusCamera(CameraInterpolationMode interpolation = CameraInterpolationMode.Default) =>
        CameraManager.Instance.Focus(Front(TeamType.Enemy), Front(TeamType.Player), interpolation);
}
