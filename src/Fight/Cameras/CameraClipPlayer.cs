using System.Numerics;
using GwSystem.GwIO;

namespace Qov;

/// <summary>Leads the camera around somebody as a clip says: for scenes that are staged whole, such as special skills.</summary>
public sealed class CameraClipPlayer
{
    /// <summary>What the clip moves: the camera's place, the point that it looks at, and how wide it sees.</summary>
    public const string At = "at", Look = "look", Fov = "fov";

    /// <summary>So many times on its way the camera must have room: each of its shots is among them.</summary>
    const int Looks = 16;

    readonly CameraRoom room = new();
    Clip? clip;
    SceneObject? about;
    float seconds;

    /// <summary>Where a wall would be in its way, all are turned: one sees them as the clip was written, whatever is behind them.</summary>
    /// <param name="shown">Whom it is about, and who stands around him.</param>
    /// <returns>False if there is no clip of this name.</returns>
    public bool Play(string name, params ReadOnlySpan<SceneObject> shown)
    {
        clip = ResourceManager.Instance.GetResources(ResourceConst.InMemoryMasterDataAssetBundleName,
            ResourceConst.CameraClipAssetPath.Replace("{0}", name)) as Clip;
        about = shown[0];
        seconds = 0;
        if (clip is null)
            return false;
        Span<CameraPose> way = stackalloc CameraPose[Looks];
        for (int i = 0; i < Looks; i++)
            way[i] = PoseAt(clip.Length * i / (Looks - 1));
        var turn = Space.Rotation(new(0, room.TurnFor(way), 0));
        var middle = about.Position;
        foreach (var one in shown)
        {
            one.Position = middle + Vector3.Transform(one.Position - middle, turn);
            one.Rotation = turn * one.Rotation;
        }
        return true;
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
        var pose = room.Before(PoseAt(seconds));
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
