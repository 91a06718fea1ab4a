using System.Numerics;

namespace Qov;

/// <summary>What a character is told to do in this frame, by the player or by its mind.</summary>
public partial class GamePlayPad : Component
{
    public Vector2 StickDir { get; set; }
    public Vector2 StickFlickVelocity { get; set; }
    public float StickStrength { get; set; }
    public bool StickTouchDown { get; set; }

    // Pressed in this very frame, and held down

    public bool PushAttack { get; set; }
    public bool PushSkill1 { get; set; }
    public bool PushSkill2 { get; set; }
    public bool PushSkill3 { get; set; }
    public bool PushSp1 { get; set; }
    public bool PushSp2 { get; set; }
    public bool PushSp3 { get; set; }
    public bool PushKivakiMode { get; set; }
    public bool PushAssistSkill { get; set; }
    public bool HoldAttack { get; set; }
    public bool HoldSkill1 { get; set; }
    public bool HoldSkill2 { get; set; }
    public bool HoldSkill3 { get; set; }
    public bool HoldSp1 { get; set; }
    public bool HoldSp2 { get; set; }
    public bool HoldSp3 { get; set; }

    /// <summary>A quick push of the stick: the character steps aside.</summary>
    public bool StepFlick => StickFlickVelocity.Length() > GameConst.StepInptuFlickMagnitudeThreshold;

    public void Clear()
    {
        (StickDir, StickFlickVelocity, StickStrength, StickTouchDown) = (default, default, 0, false);
        PushAttack = PushSkill1 = PushSkill2 = PushSkill3 = PushSp1 = PushSp2 = PushSp3 = PushKivakiMode = PushAssistSkill = false;
        HoldAttack = HoldSkill1 = HoldSkill2 = HoldSkill3 = HoldSp1 = HoldSp2 = HoldSp3 = false;
    }
}
