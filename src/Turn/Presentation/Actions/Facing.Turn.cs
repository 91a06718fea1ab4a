/*
 * Turns the model, if there is one, by the authored yaw.
 */
using System.Numerics;

namespace Qov;

partial class DoRotateCharacter
{
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        proxy.GetCharacterObject()?.Rotate(Space.Rotation(new(0, yawRotation, 0)));
}
