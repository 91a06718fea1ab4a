/*
 * Carries out the clips, moves and warps that actions ask of a character. Play works out the speed
 * of a clip and gives it to the action controller; PlayAndGo adds to that, and StopGoing takes
 * back its push disable. BeginMove adjusts the speed once, then Move sets the velocity at each
 * step until it marks the action as over. Warp stands by itself.
 */
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.DoPositionWarp;

namespace Qov;

// Clips and ways.
static partial class CharacterDeeds
{
    static void Play(DoAction action, CharacterObject character)
    {
        if (character.ActionController is not { } controller)
            return;
        // The config calculates in thousandths and its result is added: a speed of 1.5 goes in as
        // 1500, and 300 coming back makes 1.8. The skill bonus is taken from a speed that already
        // contains the step bonus.
        float speed = action.playSpeed;
        var config = character.Affect.CharacterStatusConfig;
        if (controller.CurrentActionId == GameConst.BattleStepActionName)
            speed += config.CalcConfigValue(CharacterStatusConfigType.StepActionSpeed, (int)(speed * 1000)) * 0.001f;
        if (controller.CurrentActionIsSkill)
            speed += config.CalcConfigValue(CharacterStatusConfigType.SkillActionSpeed, (int)(speed * 1000)) * 0.001f;
        // A clip authored to run never drops to a standstill through the config; one authored at 0
        // may stay there.
        if (action.playSpeed > 0.001f)
            speed = MathF.Max(speed, 0.001f);
        // The rush goes only into the play data; DoAction's second argument is the speed without
        // it.
        float rushSpeed = Rush.Faster(character, speed, Rush.KindOf(character));
        var play = new ActionPlayData(action.GetPlayAnimationName(), action.loop, MathF.Max(rushSpeed, 0), action.transitionSec,
            action.IsApplyRootMotion);
        controller.DoAction(play, MathF.Max(speed, 0));
    }

    static void PlayAndGo(DoActionApplyRootMotion action, CharacterObject character)
    {
        Play(action, character);
        if (action.reach > 0)
            character.ActionController?.CarryTo(action.reach);
        if (action.disableCharacterCollisionDetect)
            character.SetCharacterControllerPushDisable(CharacterControllerPushDisableReason.ActionSetState);
    }

    static void StopGoing(DoActionApplyRootMotion action, CharacterObject character)
    {
        // Has to test the same flag and name the same reason as PlayAndGo, or the disable would
        // stay behind.
        if (action.disableCharacterCollisionDetect)
            character.ReleaseCharacterControllerPushDisable(CharacterControllerPushDisableReason.ActionSetState);
    }

    static void BeginMove(ProcessMoveAhead action, CharacterObject character)
    {
        // A hit left from an earlier move would otherwise end this one at its first step.
        character.HitTargetCharacter = false;
        if (character.ActionController?.CurrentActionId == GameConst.BattleStepActionName)
            action.Speed = MathF.Max(0, action.Speed + Farther(character, action.Speed));
        action.Speed = Rush.Faster(character, action.Speed, Rush.KindOf(character));
    }

    /// <summary>
    /// Gives the difference to add, not the new speed.
    /// </summary>
    static float Farther(CharacterObject character, float speed) =>
        character.Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.StepRange, (int)(speed * 1000)) * 0.001f;

    static void Move(ProcessMoveAhead action, CharacterObject character)
    {
        if (character.ActionController is { ActionPause: true } || character.Status?.IsTimeStop() == true)
            return;
        // A negative moveEndSec sets no time limit. The countdown stands still during a pause or
        // time stop, because of the return above, and the step that uses up the time sets no
        // velocity.
        if (action.moveEndSec >= 0 && (action.SecLeft -= Clock.Delta) <= 0)
        {
            action.IsOver = true;
            return;
        }
        // The hit is used up here; when the action ignores hits, the flag stays set.
        if (character.HitTargetCharacter && !action.ignoreTargetCharacterHit)
        {
            character.HitTargetCharacter = false;
            action.IsOver = true;
            return;
        }
        character.SetVelocity(action.Way(character.Forward) * action.Speed, action.IgnoreMoveSpeedUpAffect);
        // Written anew at each step. Main characters and those without a pair are never held back.
        action.IsOver = character is { IsMainCharacter: false, PairCharacter: { } pair }
            && IsHeldBack(character, pair, action is ProcessMoveAheadMoveLimitWexelRange ? pair.PairCharacterDistanceLimit : ReachOf(pair));
    }

    /// <summary>A paired figure goes no farther from the other one than that one's skill reaches; 0 for any distance.</summary>
    static float ReachOf(CharacterObject pair) =>
        pair.GetCurrentActionSkillSlot(out var slot) ? pair.Status?.GetSkillRange(slot) ?? 0 : 0;

    static bool IsHeldBack(CharacterObject character, CharacterObject pair, float limit)
    {
        var way = character.Position - pair.Position;
        // Since the limit is above 0 past this point, the distance is too, and Normalize gets no
        // zero vector. With a limit of 5, a character 6 away is put back to 5 on the same line.
        if (limit <= 0 || way.Length() < limit)
            return false;
        character.Position = pair.Position + Vector3.Normalize(way) * limit;
        return true;
    }

    static void Warp(DoPositionWarp action, CharacterObject character)
    {
        var target = character.TargetObject;
        // On success this replaces target with the one picked; with no picker or no pick left,
        // nobody warps.
        if (action.warpTarget == WarpTarget.RandomWarp
            && character.RandomTargetWarp?.TryGetNextRandomTargetWarpPosition(out target) != true)
            return;
        bool needsTarget = action.warpTarget is WarpTarget.Target or WarpTarget.RandomWarp;
        // Target, RandomWarp and TargetForward read the target below without another null check,
        // so they must stop here.
        if (target is null && (needsTarget || action.offsetDirection == OffsetDirection.TargetForward))
            return;
        var from = action.warpTarget switch
        {
            WarpTarget.Self => character.Position,
            WarpTarget.DtStartPosition => default,
            _ => target!.Position,
        };
        // TargetForward takes the facing of the current TargetObject first, and that of the picked
        // target only if there is none. Directions outside these two give no offset.
        var way = action.offsetDirection switch
        {
            OffsetDirection.SelfForward => character.Forward,
            OffsetDirection.TargetForward => (character.TargetObject ?? target)!.Forward,
            _ => default,
        };
        character.Warp(from, from + way * action.offsetLength);
        if (action.warpTarget == WarpTarget.RandomWarp)
            character.ForceChangeTargetObject(target);
    }
}
