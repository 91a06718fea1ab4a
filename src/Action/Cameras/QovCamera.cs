using System.Numerics;

namespace Qov;

/// <summary>
/// Follows somebody and never turns by itself, so that nobody gets dizzy. It goes along with who runs on, eases in behind a jump, makes
/// room for the target, and stays before walls.
/// </summary>
public sealed class QovCamera
{
    /// <summary>Of what is missing, so much is made good in a frame; after a jump, everything by and by.</summary>
    const float LerpRate = 0.3f, CatchUpSec = 0.8f, Jump = 0.4f;

    /// <summary>The target is in the picture as long as it is so near.</summary>
    const float TargetRange = 11, MostLead = 2.4f, LeadSpeed = 2.6f;

    /// <summary>However far the middle of the picture has to go, it goes no faster than over so many metres.</summary>
    const float LongestHaste = 3.4f;

    /// <param name="Back">Metres behind the point that it looks at.</param>
    readonly record struct View(float Back, float Up, float Fov);

    const float LookHeight = 0.6f;

    static readonly View near = new(6, 2.25f, 40), far = new(12, 5, 25);

    readonly CameraRoom room = new();
    Vector3 position, lead;
    float spread, lift, rise, aside, side = 1;

    /// <summary>With whom the one that is followed fights, or has fought, and for how long he doesn't any more.</summary>
    QovObject? opponent;
    float looked;

    public SceneObject? Target { get; set; }

    /// <summary>All against whom the target fights.</summary>
    public List<ObjectHandle> Enemies { get; set; } = [];

    /// <summary>As the player likes it: nearer, or from afar.</summary>
    public bool IsNear { get; set; } = true;

    /// <summary>From where it looks, in degrees around the target; each map may have its own.</summary>
    public float Yaw { get; set; }

    /// <summary>The point that it looks at, without the room that it makes for the opponent.</summary>
    public Vector3 TargetPos { get; set; }

    /// <summary>The middle of the fight. Along a wall it looks beside that.</summary>
    public Vector3 Shown { get; private set; }

    /// <summary>It follows softly until the target is off by a jump; then it catches up.</summary>
    public bool LeapStart { get; private set; } = true;
    public float LerpTime { get; private set; }

    public float NowFov => (IsNear ? near : far).Fov;

    /// <summary>What the target does changes: it is followed softly again.</summary>
    public void ResetLeap()
    {
        LeapStart = true;
        LerpTime = 0;
    }

    public void Reset()
    {
        Target = null;
        opponent = null;
        Yaw = 0;
        TargetPos = default;
    }

    /// <summary>Goes on from where another one has led the camera.</summary>
    public void TakeOver(in CameraPose from)
    {
        position = from.Position;
        TargetPos = from.LookAt;
        ResetLeap();
    }

    /// <param name="atOnce">It stands where it wants to be.</param>
    public CameraPose Follow(float seconds, bool atOnce, SceneObject? other = null)
    {
        var followed = other.Exists() ? other : Target;
        if (!followed.Exists())
            return new(position, TargetPos, NowFov);
        var place = followed.Position;
        var view = IsNear ? near : far;
        float rate = atOnce ? 1 : Rate(place, seconds);
        var target = Opponent(followed.Get<CharacterObject>()?.TargetObject, place, seconds);
        Frame(place, target, atOnce ? 1 : 1 - MathF.Exp(-LeadSpeed * seconds));

        var lookAt = place with { Y = place.Y + LookHeight };
        var turn = Space.Rotation(new Vector3(0, Yaw + aside, 0));
        var back = Vector3.Transform(new Vector3(0, view.Up * (1 + lift), -view.Back), turn) * (1 + spread);
        position = Vector3.Lerp(position, lookAt + back, rate);
        TargetPos = Vector3.Lerp(TargetPos, lookAt, rate);
        var ahead = room.UpToWall(TargetPos, lead * (1 - room.Missing)) + new Vector3(0, rise, 0); // from above, one sees less far
        Shown = TargetPos + ahead;
        return room.Keep(new(position + ahead, Shown, view.Fov), atOnce ? 0 : seconds);
    }

    /// <summary>Whoever has fallen is looked at until his pieces lie, unless the next one is near.</summary>
    QovObject? Opponent(QovObject? now, Vector3 place, float seconds)
    {
        const float LastLook = 1.6f, Near = 5;
        bool isPressed = now.Exists() && Vector3.Distance(now.Position, place) < Near;
        bool falls = opponent != now && opponent.Exists() && opponent.Status?.IsDead() == true;
        looked = now.Exists() && !falls ? 0 : looked + seconds;
        if (now.Exists() && (!falls || isPressed || looked >= LastLook))
            opponent = now;
        return looked < LastLook ? opponent : null;
    }

    float Rate(Vector3 place, float seconds)
    {
        if (LeapStart && Vector3.Distance(place, TargetPos with { Y = place.Y }) > Jump)
            LeapStart = false;
        if (LeapStart)
            return Math.Clamp(LerpRate * seconds * 1000 / Clock.FrameRate, 0, 1);
        LerpTime = MathF.Min(LerpTime + seconds, CatchUpSec);
        return LerpTime / CatchUpSec;
    }

    /// <summary>
    /// Two who fight are both in the picture, he who is followed nearer to its middle. The nearer they are, the more one looks down on
    /// them, or one would hide the other.
    /// </summary>
    void Frame(Vector3 place, QovObject? opponent, float rate)
    {
        var way = opponent.Exists() ? (opponent.Position - place) with { Y = 0 } : default;
        float distance = way.Length();
        bool isSeen = distance is > 0 and < TargetRange;
        var wanted = isSeen ? way / distance * MathF.Max(MathF.Min(distance * 0.4f, MostLead), UpFromBelow(way, distance)) : default;
        var missing = wanted + PastButtons(place, wanted, way) - lead;
        lead += missing * (rate < 1 ? rate * MathF.Min(1, LongestHaste / missing.Length()) : 1);
        spread = float.Lerp(spread, isSeen ? Math.Clamp((distance - 3) * 0.06f, 0, 0.4f) + rise * 0.2f : 0, rate);
        lift = float.Lerp(lift, isSeen ? Math.Clamp((8 - distance) * 0.1f, 0, 0.5f) : 0, rate);
        aside = float.Lerp(aside, isSeen ? StepAside(place, way, distance) : 0, rate);
        rise = float.Lerp(rise, isSeen ? RoomAbove(opponent) : 0, rate);
    }

    /// <summary>Who stands on the eye's side would be below the picture: its middle goes so far towards him that both are in it.</summary>
    float UpFromBelow(Vector3 way, float distance)
    {
        const float Seen = 2.2f, Most = 6;
        float back = -Vector3.Dot(way, Vector3.Transform(Vector3.UnitZ, Space.Rotation(new Vector3(0, Yaw + aside, 0))));
        return back > Seen ? MathF.Min(distance * (1 - Seen / back), Most) : 0;
    }

    /// <summary>
    /// The lower right corner belongs to the buttons: whoever comes near there is brought out of it, or his blow would be felt unseen.
    /// </summary>
    /// <param name="ahead">How far the picture's middle already lies before who is followed.</param>
    /// <param name="opponent">Where the one stands with whom he fights: he stays in the picture on its other side.</param>
    Vector3 PastButtons(Vector3 place, Vector3 ahead, Vector3 opponent)
    {
        const float Near = 5, Free = 1.1f, Behind = 0.8f, Most = 1.8f, Left = 2.2f;
        var turn = Space.Rotation(new Vector3(0, Yaw + aside, 0));
        var (right, forward) = (Vector3.Transform(Vector3.UnitX, turn), Vector3.Transform(Vector3.UnitZ, turn));
        float missing = 0;
        foreach (var handle in Enemies)
            if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is { } enemy && enemy.Status?.IsDead() == false)
            {
                var way = enemy.Position - place;
                float near = Math.Clamp(Near - way.Length(), 0, 1);
                float low = Math.Clamp(Behind - Vector3.Dot(way - ahead, forward), 0, 1);
                missing = MathF.Max(missing, (Vector3.Dot(way - ahead, right) - Free) * low * near);
            }
        return right * MathF.Min(missing, Math.Clamp(Left + Vector3.Dot(opponent - ahead, right), 0, Most));
    }

    /// <summary>Who is taller than a man is seen up to his top, and his name above him.</summary>
    static float RoomAbove(QovObject? opponent)
    {
        const float Man = 1.9f, Most = 1.3f;
        return opponent is CharacterObject { ModelParameter: { } model } ? Math.Clamp(model.hpbarShowOffsetY - Man, 0, Most) : 0;
    }

    /// <summary>By how many degrees it stands beside its place, so that neither of two who are near hides the other.</summary>
    float StepAside(Vector3 place, Vector3 way, float distance)
    {
        const float Apart = 26, Near = 5, Beyond = 10, MoreRoom = 1;
        float angle = MathF.Atan2(way.X, way.Z) * 180 / MathF.PI - Yaw;
        angle = MathF.IEEERemainder(angle, 180); // who stands before the other hides as much as who stands behind
        if (MathF.Abs(angle) >= Apart || angle * side < -Beyond)
            side = MathF.Sign(angle);
        float near = Math.Clamp(Near - distance, 0, 1);
        if (MathF.Abs(angle) >= Apart || near <= 0)
            return 0;
        if (RoomBehind(place, TurnTo(-side)) > RoomBehind(place, TurnTo(side)) + MoreRoom)
            side = -side; // on the other one there is a wall
        return TurnTo(side);

        float TurnTo(float hand) => (angle - Apart * hand) * near;
    }

    /// <summary>Metres up to the wall behind who is followed, as seen by a camera turned by so much.</summary>
    float RoomBehind(Vector3 place, float turn)
    {
        var back = new Vector3(0, 0, -(IsNear ? near : far).Back);
        return room.UpToWall(place + Outlook.Knees, Vector3.Transform(back, Space.Rotation(new Vector3(0, Yaw + turn, 0)))).Length();
    }
}
