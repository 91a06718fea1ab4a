/*
 * Moves a character by its pad: Enter fixes the speeds from the authored override, the model or
 * the defaults, and OnUpdate turns it towards the last stick direction and sets its velocity.
 */
using System.Numerics;

namespace Qov;

/// <summary>Runs where the pad says, and on as before while it says nothing.</summary>
public sealed partial class ProcessRunActionCharacterControl : GameAction<CharacterObject>
{
    /// <summary>Turned so far, it runs where it looks.</summary>
    const float Aligned = 0.99985f;

    [Authored] public bool overwriteMoveSpeed;
    [Authored] public float newMoveSpeed = 0;

    float moveSpeed, turnSpeed;
    Vector3 lastSwipeDir;

    protected override void Enter(CharacterObject character)
    {
        var model = ModelTable.GetParameter(HashString.Create(character.ModelId));
        moveSpeed = overwriteMoveSpeed ? newMoveSpeed : model?.moveSpeed ?? GameConst.CharacterMoveSpeedDefault;
        turnSpeed = model?.turnSpeed ?? GameConst.CharacterTurnSpeedDefault;
    }

    protected override void OnUpdate()
    {
        // During a time stop or event pause neither stick nor velocity is touched.
        if (Owner is not { Pad: { } pad } character || character.Status?.IsTimeStop() == true
            || PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleEventPause))
            return;
        // Normalized, so a half-pressed stick runs at full speed; a zero vector is kept out
        // because it can't be normalized.
        if (pad.StickStrength > 0 && StickWay.OnGround(character, pad.StickDir) is var stick && stick != default)
            lastSwipeDir = Vector3.Normalize(new Vector3(stick.X, 0, stick.Y));
        var way = character.Forward;
        if (lastSwipeDir != default)
        {
            character.Rotation = Space.Towards(character.Rotation, Space.Look(lastSwipeDir), turnSpeed * Clock.Delta);
            // The dot product is the cosine of the angle left, and 0.99985 is about one degree.
            // Until then it already runs the stick's way while its body still turns.
            if (Vector3.Dot(character.Forward, lastSwipeDir) < Aligned)
                way = lastSwipeDir;
        }
        character.SetVelocity(way * Rush.Faster(character, moveSpeed, Rush.KindOf(character)));
    }
}
