using System.Numerics;
using GwSystem.GwIO;

namespace Qov;

/// <summary>Leads the camera around somebody as a clip says: for scenes that are staged whole, such as special skills.</summary>
public sealed class CameraClipPlayer
{
    /// <summary>What the clip moves: the camera's place, the point that it looks at, and how wide it sees.</summary>
    public const string At = "at", Look = "look", Fov = "fov";

    readonly CameraRoom room = new();
    Clip? clip;
    SceneObject? about;
    float seconds, turned;

    /// <returns>False if there is no clip of this name.</returns>
    public bool Play(string name, SceneObject about)
    {
        clip = ResourceManager.Instance.GetResources(ResourceConst.InMemoryMasterDataAssetBundleName,
            ResourceConst.CameraClipAssetPath.Replace("{0}", name)) as Clip;
        this.about = about;
        seconds = 0;
        turned = clip is null ? 0 : room.TurnFor(PoseAt(0), PoseAt(clip.Length));
        return clip is not null;
    }

    /// <summary>The battle is over: nobody who was in it is kept.</summary>
    public void Leave()
    {
        clip = null;
        about = null;
    }

    /// <summary>Whom it films begins now.</summary>
    public void Restart() => seconds = 0;

    public CameraPose Update(in CameraPose now, float passed)
    {
        if (clip is null || !about.Exists())
            return now;
        var pose = PoseAt(seconds).Turned(turned);
        seconds += passed;
        return pose;
    }

    CameraPose PoseAt(float time)
    {
        return new(Place(At), Place(Look), ValueOf(Fov).X);

        Vector3 Place(string track) => about!.Position + Vector3.Transform(ValueOf(track), about.Rotation);
        Vector3 ValueOf(string track)
        {
            foreach (var item in clip!.Tracks)
                if (item.Bone == track)
                    return clip.At(item.Moves, time);
            return default;
        }
    }
}
