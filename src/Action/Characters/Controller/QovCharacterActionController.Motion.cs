using System.Numerics;

namespace Qov;

// What moves a character beside its action set: blows that stop or throw it, pulls, and the way of its clip.
public partial class QovCharacterActionController
{
    /// <summary>What is left of a knock-back after a sixtieth of a second, and where it ends.</summary>
    const float HitBackRate = 0.8f, LeastHitBack = 0.1f;

    /// <summary>In which a pull reaches its end.</summary>
    const float PullSec = 2;

    /// <summary>A way to a point, at one speed.</summary>
    readonly record struct PullMoveInfo(Vector3 targetPosition, Vector3 moveVelocity)
    {
        public bool active => moveVelocity != default;

        public static PullMoveInfo Start(Vector3 from, Vector3 to, float seconds) => new(to, (to - from) / seconds);
    }

    /// <summary>So many times as far as it leads by itself a clip can carry to a target.</summary>
    const float MostCarried = 2.4f;

    float hitStopSecLeft, hitBackPower, carried = 1;
    bool applyRootmotionManually, isSinking;
    PullMoveInfo pull;

    /// <summary>Who strikes and who is struck stand still for a moment.</summary>
    public bool InHitStop => hitStopSecLeft > 0;

    /// <param name="seconds">0 ends one that runs.</param>
    /// <param name="vanish">Nobody sees the character meanwhile.</param>
    /// <param name="draw">Its figure sinks into the ground.</param>
    public void StartHitStop(ObjectHandle attacker, float seconds, bool vanish = false, bool draw = false)
    {
        hitStopSecLeft = MathF.Max(0, seconds);
        if (!InHitStop)
        {
            Character.SetVisibilityWithReason(true, CharacterVisibilityReason.HitStopVanish);
            Character.CaughtHitStopCharacterHandle = default;
            return;
        }
        if (vanish)
        {
            Character.SetVisibilityWithReason(false, CharacterVisibilityReason.HitStopVanish);
            Character.CaughtHitStopCharacterHandle = attacker;
        }
        if (draw)
        {
            Character.ModelOffset = default;
            isSinking = true;
        }
    }

    /// <summary>Its own blow has landed.</summary>
    void StopWithBlow(AttackCollision attack)
    {
        if (attack.OwnerObjectHandle != Character.Handle)
            return;
        var blow = attack.AttackData;
        isSinking &= blow.CheckOption(AttackData.Option.HitStopDraw);
        if (!Character.CheckVisibilityReason(CharacterVisibilityReason.HitStopVanish)
            || blow.CheckOption(AttackData.Option.HitStopVanish))
            StartHitStop(Character.Handle, blow.hitStopSecBase);
    }

    protected override void OnFrameEnd()
    {
        if (!machine.Runs || Clock.Delta <= 0)
            return;
        if (!ActionPause)
        {
            PushBack();
            Pull();
            FollowClip();
        }
        if (Character.Status?.IsTimeStop() == true)
            return;
        CountHitStop();
        Sink();
    }

    void PushBack()
    {
        if (InHitStop)
            return;
        if (hitBackPower <= LeastHitBack)
        {
            hitBackPower = 0;
            return;
        }
        float sixtieths = Clock.Delta * 60, left = MathF.Pow(HitBackRate, sixtieths);
        float average = hitBackPower * (1 - left) / ((1 - HitBackRate) * sixtieths); // as far, however long the frame is
        Character.SetVelocity(Character.Forward * -average, ignoreModifiers: true);
        hitBackPower *= left;
    }

    void Pull()
    {
        if (!pull.active)
            return;
        var (way, velocity) = (pull.targetPosition - Character.Position, pull.moveVelocity);
        if (way.Length() < velocity.Length() * Clock.Delta)
        {
            velocity = way / Clock.Delta;
            pull = default;
        }
        Character.SetVelocity(velocity, ignoreModifiers: true);
    }

    /// <summary>Where the clip leads its figure, the character goes.</summary>
    void FollowClip()
    {
        if (!applyRootmotionManually)
            return;
        // Whom the last blow has felled is still seen to fall: nobody is carried on into him.
        bool isLastBlow = BattleManager.Instance.mode == BattleManager.Mode.EndBattle && CurrentActionIsSkill;
        var way = isLastBlow ? default : animatorController.Way * carried;
        Character.SetVelocity(Vector3.Transform(way, Character.Rotation) / Clock.Delta);
        Character.Rotate(Space.Rotation(animatorController.Turn));
    }

    /// <summary>The clip that has begun ends this near to the target, if that isn't too far away.</summary>
    public void CarryTo(float distance)
    {
        if (Character.TargetObject is not { } target || animatorController.Current is not { } data)
            return;
        float own = data.clip.WayAt(data.length).Z, wanted = Vector3.Distance(target.Position, Character.Position) - distance;
        if (own > 0 && wanted < own * MostCarried)
            carried = MathF.Max(0, wanted / own);
    }

    void CountHitStop()
    {
        if (!InHitStop)
            return;
        hitStopSecLeft = MathF.Max(0, hitStopSecLeft - Clock.Delta);
        if (InHitStop)
            return;
        animatorController.ReturnDefaultSpeed();
        Character.SetVisibilityWithReason(true, CharacterVisibilityReason.HitStopVanish);
    }

    /// <summary>However a hit stop ends, its figure stands on the ground again.</summary>
    void Sink()
    {
        if (!InHitStop && Character.ModelOffset != default)
            Character.ModelOffset = default;
        isSinking &= InHitStop;
        if (!isSinking)
            return;
        float depth = Character.ModelOffset.Y - Clock.Delta * GameConst.HitStopDrawLengthPerSec;
        Character.ModelOffset = Character.ModelOffset with { Y = MathF.Max(depth, -GameConst.HitStopDrawLengthPerSec) };
    }
}
