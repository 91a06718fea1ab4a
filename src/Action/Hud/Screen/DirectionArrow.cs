using System.Numerics;

namespace Qov;

/// <summary>Points from the middle of the picture to an opponent who is outside it, or to where the next ones wait.</summary>
public partial class DirectionArrow : Component
{
    /// <summary>Half the width and height of the ring on which it stands.</summary>
    [Authored] Vector2 reach = new(420, 210);

    /// <summary>The ring of its words, inside the arrow's.</summary>
    [Authored] Vector2 reachOfWords = new(300, 166);

    [Authored(Plays = "In>Open Out>Wait")] Animator directionAnimator;
    [Authored] SceneObject directionArrowImg;

    /// <summary>Where nobody is left to strike, an arrow alone doesn't say that the battle goes on elsewhere.</summary>
    [Authored] SceneObject othersWaitText;

    bool isDirectionOpen;

    protected override void OnFrameEnd()
    {
        var camera = CameraManagerProxy.CurrentManager?.GetCameraComponent();
        var wanted = camera is null || PauseManager.Instance.IsPause ? null : Find(camera);
        if (wanted is not null != isDirectionOpen)
            directionAnimator.SetTrigger(isDirectionOpen ? "Out" : "In");
        isDirectionOpen = wanted is not null;
        if (wanted is not { } place)
            return;
        Turn(camera!, place);
        othersWaitText.Active = IsAlone;
    }

    static bool IsAlone => BattleManager.Instance.battleInfo.enemyList.Count == 0;

    /// <summary>What the player has to go to and can't see. Of a place where others wait there is nothing to be seen.</summary>
    static Vector3? Find(Camera camera)
    {
        if (TeamManager.Instance.GetControllerCharacter() is not { } led)
            return null;
        var goal = IsAlone ? GameObjectSpawnManager.Instance.GetNearestTriggerSpawnObj(led.Position, checkNotTriggered: true)
            : led.TargetObject?.Object;
        return goal.Exists() && (IsAlone || IsOutside(camera.ToPicture(goal.Position))) ? goal.Position : null;
    }

    static bool IsOutside(Vector3 seen) => seen.Z <= 0 || seen.X is < 60 or > Picture.Width - 60 || seen.Y is < 40 or > Picture.Height - 40;

    /// <summary>On the ground, as the camera sees it: up is away from it.</summary>
    void Turn(Camera camera, Vector3 place)
    {
        var led = TeamManager.Instance.GetControllerCharacter()!;
        var way = Vector3.Transform(place - led.Position, Quaternion.Inverse(Space.Look(camera.Object.Forward with { Y = 0 })));
        var onScreen = Vector2.Normalize(new(way.X, way.Z));
        directionArrowImg.LocalAngles = new(0, 0, MathF.Atan2(onScreen.Y, onScreen.X) * 180 / MathF.PI - 90);
        directionArrowImg.NeedArea().Offset = onScreen * reach;
        othersWaitText.NeedArea().Offset = onScreen * reachOfWords;
    }
}
