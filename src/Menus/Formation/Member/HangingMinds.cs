using System.Collections;
using static Qov.MindFramePoolManager;

namespace Qov;

/// <summary>Minds that hang in the room, each in its frame.</summary>
public sealed class HangingMinds(Component screen)
{
    readonly List<Request> frames = [];

    static MindFramePoolManager Frames => CommonUIManager.Instance.mindFramePoolManager;

    public static IEnumerator Prepare() => Frames.InitPool((int)MindPlace.Num);

    public static bool IsLoading => Frames.IsLoading;

    /// <param name="mind">None hangs up an empty frame.</param>
    /// <param name="point">Where.</param>
    /// <param name="place">Among the frames of the screen.</param>
    /// <param name="type">How the frames of the screen hang.</param>
    public void Hang(MindInfo? mind, SceneObject point, MindPlace place, MindFrameType type = MindFrameType.Info)
    {
        var frame = new Request(point, type, place, AutoFormation.NumberOfMind(mind?.mindId ?? ""), mind?.rare ?? 0);
        frames.Add(frame);
        screen.Start(Frames.CreateObject(frame));
    }

    public void TakeDown()
    {
        foreach (var frame in frames)
        {
            frame.isDispose = true;
            if (frame.GetResponse() is { } hanging && hanging.Exists())
                hanging.Object.Destroy();
        }
        frames.Clear();
    }
}
