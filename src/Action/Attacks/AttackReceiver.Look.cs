using System.Numerics;
using static Qov.CAMERA_SHAKE_LV;

namespace Qov;

// What one sees and feels of a blow, all in one picture: light on the body, a jolt, a kick of the camera.
public partial class AttackReceiver
{
    readonly StruckLook look = new();
    SceneObject? figure;

    void ShowStruck(in AttackReceiveInfo hit, in HitSum sum, bool isDead)
    {
        if (sum.IsAllSlip || sum.Total <= 0)
            return;
        bool isArmored = hit.receiveStatus is Status.Armor or Status.ArmorType2;
        bool isHeavy = !isArmored && (isDead || EnumUtil.IsBigReaction(hit.attack.reactionType));
        var way = sum.Attacker is { } striker ? Character.Position - striker.Position : -Character.Forward;
        var local = Vector3.Transform(way with { Y = 0 }, Quaternion.Inverse(Character.Rotation));
        if (local != default)
            look.Strike(Character, Vector3.Normalize(local) * (isHeavy ? 1 : 0.5f));

        // The camera goes with the one whom the player leads, whether he deals it or takes it.
        if (!Character.CameraShakePermission && BattleUtility.GetBulletThrower(sum.Attacker) is not { CameraShakePermission: true })
            return;
        bool isCritical = (sum.Attribute & DamageAttribute.Critical) != 0;
        var level = isHeavy ? CAMERA_SHAKE_LV_1 : CAMERA_SHAKE_LV_0;
        if (isHeavy && (isDead || isCritical))
            level = CAMERA_SHAKE_LV_2;
        CameraManagerProxy.CurrentManager?.RequestShake((int)level);
    }

    void UpdateLook()
    {
        bool isHeld = Character.ActionController is { InHitStop: true };
        var offset = Character.ModelOffset + look.Update(Character, Clock.Delta, isHeld);
        figure ??= Object.Find(Object.Name);
        if (figure is not null && figure.LocalPosition != offset)
            figure.LocalPosition = offset;
    }
}
