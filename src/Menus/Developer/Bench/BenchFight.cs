using System.Numerics;

namespace Qov;

/// <summary>
/// Lets the two on the bench fight: the player runs with the arrows or WASD, steps with the space bar, strikes with J, and has his skills
/// on K and L.
/// The other one wakes up at his first key.
/// </summary>
sealed class BenchFight(CharacterObject own, CharacterObject other)
{
    const float Reach = 2.2f;

    static readonly (Key key, Key same, Vector2 way)[] ways =
    [
        (Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0)),
    ];

    // One for both: they take turns.
    float untilBlow;

    public bool IsOn { get; private set; }

    /// <param name="isAlone">Nobody plays: both fight by themselves.</param>
    public void Update(bool isAlone)
    {
        if (own.Pad is not { } pad || other.Pad is not { } otherPad)
            return;
        pad.Clear();
        otherPad.Clear();
        if (isAlone)
            Think(pad, own, other);
        else
            Play(pad);
        if (!IsOn && (isAlone || pad.StickStrength > 0 || pad.PushAttack || pad.PushSkill1 || pad.PushSkill2))
            Begin();
        if (!IsOn)
            return;
        Think(otherPad, other, own);
    }

    void Begin()
    {
        IsOn = true;
        var cameras = CameraManager.Instance;
        cameras.Open();
        cameras.SetQovCameraTarget(own.Object);
        cameras.SetBattleCameraPosDefault();
    }

    static void Play(GamePlayPad pad)
    {
        var stick = Vector2.Zero;
        foreach (var (key, same, way) in ways)
            if (Input.IsDown(key) || Input.IsDown(same))
                stick += way;
        if (stick != default)
            Push(pad, new Vector3(stick.X, 0, stick.Y));
        if (Input.IsPressed(Key.Space))
            pad.StickFlickVelocity = pad.StickDir * GameConst.StepInptuFlickMagnitudeThreshold * 2;
        (pad.PushAttack, pad.HoldAttack) = (Input.IsPressed(Key.J), Input.IsDown(Key.J));
        (pad.PushSkill1, pad.PushSkill2) = (Input.IsPressed(Key.K), Input.IsPressed(Key.L));
    }

    /// <summary>Comes near, then strikes now and then; one time in four with a skill.</summary>
    void Think(GamePlayPad pad, CharacterObject self, CharacterObject enemy)
    {
        var way = enemy.Position - self.Position;
        if (way.Length() > Reach)
            Push(pad, way);
        else if ((untilBlow -= Clock.Delta) <= 0)
        {
            pad.PushSkill1 = Random.Shared.Range(1, 4) == 1;
            pad.PushAttack = pad.HoldAttack = !pad.PushSkill1;
            untilBlow = Random.Shared.Range(5, 14) * 0.1f;
        }
    }

    static void Push(GamePlayPad pad, Vector3 way)
    {
        pad.StickDir = Vector2.Normalize(new(way.X, way.Z));
        (pad.StickStrength, pad.StickTouchDown) = (1, true);
    }
}
