/*
 * Ties each action type to the method that carries it out for a CharacterObject. The table is
 * built once, and its entries are either short lambdas or named methods of this partial class,
 * such as ChangeSet or StopTime. Every handler receives the action and the character afresh, so
 * one table serves all characters. Most reach for a component or controller and do nothing when
 * the character lacks it.
 */
using GwSystem.GwTool;

namespace Qov;

/// <summary>What fighters of the action battle do for actions that both battles know.</summary>
static partial class CharacterDeeds
{
    /// <summary>
    /// A new action type needs its own entry here, with the type argument choosing what the handler
    /// receives. Besides the first method, an entry may name one for leave, as
    /// DoActionApplyRootMotion does, or for step, as ProcessMoveAhead does.
    /// </summary>
    public static Deeds All { get; } = new Deeds<CharacterObject>()
        .Add<DoAction>(Play)
        .Add<DoActionApplyRootMotion>(PlayAndGo, leave: StopGoing)
        .Add<DoFaceToTargetCharacter>(static (_, character) =>
        {
            // Comparing with true lets a character without a Status turn as well; only one held in
            // stopped time keeps its facing.
            if (character.Status?.IsTimeStop() != true)
                character.FaceToTargetObject();
        })
        .Add<ProcessMoveAhead>(BeginMove, step: Move)
        .Add<DoPositionWarp>(Warp)
        .Add<DoChangeActionSet>(ChangeSet)
        .Add<DoRequestPairChracterAttackActionSet>(LetPairAct)
        .Add<DoRetireCharacter>(Retire)
        .Add<DoCreateSkillCharacter>(static (action, character) =>
            Summons.Call(character, action.type, action.positionOffset, action.rotationOffset)?.ActionController?.ChangeActionSetDirect(
                HashString.Create(action.InitialActionSetId), action.InitialActionSetEntryId, ActionSetPriority.ActionFlow,
                ActionSetOption.SkillCreateCharacterFirstAction))
        .Add<DoSendSkillCharacterMessage>(Send)
        .Add<DoSetAbnormalStatus>(SetBuff)
        .Add<DoChangeSpSkillVariation>(static (action, character) => character.SpSkillVariation = action.spSkillVariation)
        .Add<DoSkipWexelVisibilityChangeEffectOnce>(static (_, character) =>
            (character.IsMainCharacter ? character.PairCharacter : character)?.TimelineController?.SkipWexelVisibilityChangeEffectOnce())
        .Add<DoWexelAuraDispOff>(static (_, character) => character.TimelineController?.StopWexelAuraInCurrentActionSet())
        .Add<DoPlayTimeline>(static (action, character) =>
            character.Get<TimelineFrameEventController>()?.PlayTimeline(action.IdOf(action.timelineNumber)))
        .Add<DoPlaySequentialTimeline>(PlaySequence)
        .Add<DoChangeBattleSceneMode>(ChangeSceneMode)
        .Add<DoChangeCamera>(ChangeCamera)
        .Add<DoSetTimeStop>(StopTime)
        .Add<DoBackBattleTime>(static (action, character) => character.BackBattleTime(action.type))
        .Add<DoLaunchBullet>(static (action, character) => character.Get<CharacterBulletsController>()?.LaunchBullet(action.bulletId))
        .Add<DoLaunchBulletTargetDelay>(null)
        .Add<DoEraseBullet>(static (action, character) =>
        {
            // The pair's bullets are kept in a controller of their own, so they have to be erased
            // separately, under the same bullet id.
            character.Get<CharacterBulletsController>()?.EraseAllBullets(action.bulletId);
            if (action.erasePairCharacterBullet)
                character.PairCharacter?.Get<CharacterBulletsController>()?.EraseAllBullets(action.bulletId);
        })
        .Add<DoSendBulletMessage>(static (action, character) =>
        {
            // Its own bullets are lit in any case, the pair's only if the action says so.
            Ignite(action, character);
            if (action.sendPairCharacter)
                Ignite(action, character.PairCharacter);
        });

    /// <summary>
    /// Accepts null, so that a character without a pair can be passed in unchecked.
    /// </summary>
    static void Ignite(DoSendBulletMessage action, CharacterObject? thrower) =>
        thrower?.Get<CharacterBulletsController>()?.SendMessageToAllBullets(action.bulletId, ObjectMessage.Type.BulletIgnite);
}
