using System.Numerics;

namespace Qov;

/// <summary>
/// What a standing statue does by itself: it follows the player's hand with eyes and head, blinks, has a small habit, and the night in its
/// cracks breathes. All of it comes on top of the clip that plays. Whoever directs it says by <see cref="Gaze"/> where it looks.
/// </summary>
[Order(950)] // the clip has set the bones before, and the figure has taken the pose when this takes its own part back
public sealed partial class StatueLife : Component
{
    const string HabitClip = "HABIT";
    const float MostDegrees = 15, MostAside = 2.6f, Softness = 4, SecondsOfInterest = 5, SecondsOfBlink = 0.13f, SecondsOfFlare = 0.9f,
        SecondsOfSleep = 0.4f, SecondsOfRising = 0.9f, SecondsOfGreeting = 5;

    /// <summary>How far the light of an eye moves over it, and how deep it goes while the lids are closed; metres.</summary>
    const float EyeTurn = 0.0035f, EyeDepth = 0.014f;

    readonly List<(SceneObject Bone, Quaternion Turn, Vector3 Place)> before = [];
    readonly List<(Material Material, Color Glow)> cracks = [];
    StatueObject statue = null!;
    SceneObject? head, neck;
    SceneObject[] eyes = [];
    Vector2 look, pointer;
    float seconds, pointedAt = -SecondsOfInterest, nextBlink = 2, nextHabit = 10, flaredAt = -SecondsOfFlare, wokeAt = -SecondsOfGreeting;

    protected override void OnFirstFrame()
    {
        statue = Object.Get<StatueObject>()!;
        head = Bone(CharacterBoneList.Bone.HEAD);
        neck = Bone(CharacterBoneList.Bone.NECK);
        eyes = [.. new[] { Bone(CharacterBoneList.Bone.EYE_R), Bone(CharacterBoneList.Bone.EYE_L) }.OfType<SceneObject>()];
        pointer = Input.Pointer;
        foreach (var surface in statue.Figure?.Surfaces ?? [])
            if (surface.Material?.GetColor("_GlowColor") is { A: > 0 } glow)
                cracks.Add((surface.OwnMaterial, glow));

        SceneObject? Bone(CharacterBoneList.Bone bone) => statue.BoneTable.GetBoneTransform(bone);
    }

    /// <summary>Told each frame: the place that it looks at, null for straight ahead. It leaves its habits meanwhile.</summary>
    public Func<Vector3?>? Gaze { get; set; }

    /// <summary>It wakes this moment: lifts its head, takes its first breath, and looks at the player.</summary>
    public void Wake()
    {
        wokeAt = seconds;
        Occupy();
        Flare();
    }

    /// <summary>All its cracks light up, and fade again.</summary>
    public void Flare() => flaredAt = seconds;

    /// <summary>It has been asked for something else: its habit waits.</summary>
    public void Occupy() => nextHabit = seconds + 10;

    protected override void OnFrame()
    {
        seconds += Clock.Delta;
        if (head is null || neck is null)
            return;
        if (seconds >= nextHabit && Gaze is null && statue.RestClip == StatueObject.WaitClip) // who sits would get up for it
        {
            Occupy();
            statue.PlayClip(HabitClip, 0.4f);
        }
        var wanted = TowardsHand(head);
        if (Gaze is not null)
            wanted = Towards(head, Gaze());
        else if (seconds - wokeAt < SecondsOfGreeting)
            wanted = Towards(head, Camera.Main?.Object.Position);
        look += (wanted - look) * MathF.Min(1, Softness * Clock.Delta);
        var glance = Vector2.Clamp(look, -Vector2.One, Vector2.One);
        Add(neck, Turn(0.35f));
        Add(head, Turn(0.65f));
        if (seconds - wokeAt < SecondsOfGreeting)
            WakeUp(seconds - wokeAt);
        bool isBlinking = Blinks();
        foreach (var eye in eyes)
        {
            before.Add((eye, eye.LocalRotation, eye.LocalPosition));
            eye.LocalPosition += new Vector3(glance.X * EyeTurn, -glance.Y * EyeTurn * 0.7f, isBlinking ? -EyeDepth : 0);
        }
        Breathe();

        Quaternion Turn(float share) => Space.Rotation(new Vector3(look.Y, look.X, 0) * (MostDegrees * share));
    }

    /// <summary>Towards the player's hand as long as it moves, then ahead again. All ways to look are counted in 15 degrees.</summary>
    Vector2 TowardsHand(SceneObject head)
    {
        if (Input.Pointer != pointer)
        {
            pointer = Input.Pointer;
            pointedAt = seconds;
        }
        if (seconds - pointedAt >= SecondsOfInterest || Camera.Main is not { } camera)
            return Vector2.Zero;
        var seen = camera.ToPicture(head.Position);
        var way = (pointer - new Vector2(seen.X, seen.Y)) / (Picture.Height * 0.5f);
        return Vector2.Clamp(new Vector2(-way.X, -way.Y), -Vector2.One, Vector2.One); // it looks out of the picture
    }

    Vector2 Towards(SceneObject head, Vector3? place)
    {
        if (place is not { } seen)
            return Vector2.Zero;
        var way = Vector3.Transform(seen - head.Position, Quaternion.Inverse(Object.Rotation));
        var angles = new Vector2(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, MathF.Max(0.1f, way.Z))) * (180 / MathF.PI / MostDegrees);
        return Vector2.Clamp(angles, new(-MostAside, -1), new(MostAside, 1));
    }

    void WakeUp(float since)
    {
        float sleep = 1 - Math.Clamp((since - SecondsOfSleep) / SecondsOfRising, 0, 1), full = FirstBreath.Chest(since - SecondsOfSleep);
        sleep *= sleep * (3 - 2 * sleep);
        foreach (var (name, asleep, open) in FirstBreath.Bones)
            if (statue.BoneTable.GetBoneTransform(name) is { } bone)
                Add(bone, Space.Rotation(new Vector3(asleep * sleep + open * full, 0, 0)));
    }

    bool Blinks()
    {
        if (seconds > nextBlink + SecondsOfBlink)
            nextBlink = seconds + Chance.Looks.Next(18, 61) * 0.1f;
        return seconds >= nextBlink;
    }

    void Add(SceneObject bone, Quaternion turn)
    {
        before.Add((bone, bone.LocalRotation, bone.LocalPosition));
        bone.LocalRotation = turn * bone.LocalRotation;
    }

    void Breathe()
    {
        float flare = MathF.Max(0, 1 - (seconds - flaredAt) / SecondsOfFlare);
        float share = 0.85f + 0.15f * MathF.Sin(seconds * 1.7f) + 2.2f * flare * flare;
        foreach (var (material, glow) in cracks)
            material.Set("_GlowColor", glow with { A = glow.A * share });
    }

    /// <summary>The next clip begins from the pose of the last one alone.</summary>
    protected override void OnFrameEnd()
    {
        foreach (var (bone, turn, place) in before)
        {
            bone.LocalRotation = turn;
            bone.LocalPosition = place;
        }
        before.Clear();
    }
}
