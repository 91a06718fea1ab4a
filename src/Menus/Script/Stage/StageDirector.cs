using System.Numerics;

namespace Qov;

/// <summary>
/// Directs whoever stands on a story's stage: who speaks has the light and comes half a step nearer, the others look at him. What the
/// story itself says about somebody's light, place and pose holds.
/// </summary>
/// <param name="actors">All that the story has called, those who have gone included.</param>
sealed class StageDirector(IReadOnlyList<LoadObjInfo> actors)
{
    const float Shade = 0.55f, BetweenSpeakers = 0.85f, Step = 0.28f, Softness = 7, SecondsOfAnswer = 1.4f;
    const int Speaks = 1, LooksAway = 3;
    const string NameLabel = "STATUE_NAME_";

    LoadObjInfo? speaker, before;
    double since;

    /// <summary>Whom the player hears, if he sees him.</summary>
    public LoadObjInfo? Speaker => speaker;

    /// <summary>Whose name it is; empty if it is no statue's.</summary>
    public static string StatueOf(string name) => name.StartsWith(NameLabel, StringComparison.Ordinal) ? name[NameLabel.Length..] : "";

    /// <summary>Somebody begins a page.</summary>
    /// <param name="name">The label of his name. Who speaks under another one has been told to speak by his pose.</param>
    public void Speak(string name)
    {
        var next = Standing.FirstOrDefault(actor => actor.statueId == StatueOf(name))
            ?? (name == "" ? null : Standing.FirstOrDefault(static actor => actor.Pose == Speaks));
        if (next == speaker)
            return;
        before = speaker;
        speaker = next;
        since = Clock.Time;
    }

    /// <summary>Call it each frame.</summary>
    public void Direct()
    {
        if (speaker is { obj.Active: false })
            speaker = null;
        float share = MathF.Min(1, Softness * Clock.Delta);
        for (int i = 0; i < actors.Count; i++)
            if (IsStanding(actors[i]))
                Direct(actors[i], share);
    }

    /// <summary>Where the face is of whom the player hears, from -1 at the left edge of the picture to 1; null if nobody is seen.
    /// </summary>
    public float? FaceAside => speaker is not null && Camera.Main is { } camera
        ? camera.ToPicture(speaker.Face).X / Picture.Width * 2 - 1 : null;

    IEnumerable<LoadObjInfo> Standing => actors.Where(IsStanding);

    static bool IsStanding(LoadObjInfo actor) => actor.obj.Exists() && actor.obj.Active;

    void Direct(LoadObjInfo actor, float share)
    {
        float light = speaker is null ? BetweenSpeakers : Shade;
        if (actor == speaker)
            light = 1;
        actor.Light += (light - actor.Light) * share;
        actor.Nearness += ((actor == speaker ? 1 : 0) - actor.Nearness) * share;
        actor.Statue.SetCharacterLightColor(actor.OwnLight ?? new Color(actor.Light, actor.Light, actor.Light), on: true);
        actor.Statue.Figure?.Object.LocalPosition = new Vector3(0, 0, Step * actor.Nearness);
        actor.Statue.Life?.Gaze ??= () => GazeOf(actor);
    }

    /// <summary>Who answers looks at whom he answers first, then at the player.</summary>
    Vector3? GazeOf(LoadObjInfo actor)
    {
        if (speaker is null || actor.Pose == LooksAway)
            return null;
        if (actor != speaker)
            return speaker.Face;
        return before is { obj.Active: true } && Clock.Time - since < SecondsOfAnswer ? before.Face : Camera.Main?.Object.Position;
    }
}
