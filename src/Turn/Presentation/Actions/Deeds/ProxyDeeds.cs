/*
 * Maps action types to what a CharacterProxy does for them, with the longer handlers as methods
 * beside the table. Callers reach it through All, and each entry gets the action and the proxy as
 * arguments. Simple deeds act once, while the two moves also give a step, and the second of them a
 * leave callback that puts the model on its set's target position. Deeds for a pair, parent or
 * child look the other fighter up when they run and pass over one that isn't there.
 */
namespace Qov.dtbattle;

/// <summary>What fighters of the turn battle do for actions that both battles know.</summary>
static partial class ProxyDeeds
{
    /// <summary>
    /// Asks for the instance at each use, so the table, which is built once, doesn't hold on to a
    /// manager.
    /// </summary>
    static CharacterProxyManager Proxies => CharacterProxyManager.Instance;

    /// <summary>
    /// One table serves all fighters. The static lambdas can't capture anything, so what a deed
    /// needs must come from the action, the proxy or a static member.
    /// </summary>
    public static Deeds All { get; } = new Deeds<CharacterProxy>()
        .Add<DoAction>(static (action, proxy) =>
        {
            proxy.DoAction(
                new(action.GetPlayAnimationName(), action.loop, action.playSpeed, action.transitionSec, action.IsApplyRootMotion));
            // Comes after DoAction, and only for a reach above zero: 1.5 calls StopBefore(1.5),
            // while 0 sets no stop.
            if (action is DoActionApplyRootMotion { reach: > 0 and var reach })
                proxy.StopBefore(reach);
            // Both conditions must hold, so a Stand that plays the same action doesn't restart the
            // camera.
            if (proxy is { ExSpSkillSceneCharacter: true, Attribute: CharacterAttribute.Default })
                CameraManager.Instance?.RestartMayaCamera();
        })
        .Add<DoFaceToTargetCharacter>(static (_, proxy) => proxy.FaceToCurrentActionTarget())
        .Add<ProcessMoveAhead>(null, step: Move)
        .Add<ProcessMoveAheadDTTargetPos>(BeginMoveToPlace, step: Move, leave: static (_, proxy) =>
            proxy.GetCharacterObject()?.Position = proxy.CurrentActionSetTargetPosition)
        .Add<DoPositionWarp>(Warp)
        .Add<DoChangeActionSet>(static (action, proxy) =>
            proxy.RequestChangeActionSet(HashString.Create(action.actionSetId), action.actionSetEntryId, proxy.CurrentActionSetPairHandle,
                proxy.CurrentActionSetTargetHandleList, proxy.CurrentSkillRange,
                skillManageId: CharacterProxyManager.GetSkillManageId(action.actionSetId)))
        .Add<DoRequestPairChracterAttackActionSet>(LetPairAct)
        .Add<DoRetireCharacter>(static (_, proxy) => proxy.SetRetire())
        .Add<DoCreateSkillCharacter>(static (action, proxy) => Proxies.StartCreateSkillCharacter(proxy.Handle, action.type,
            action.positionOffset, action.rotationOffset, HashString.Create(action.InitialActionSetId), action.InitialActionSetEntryId))
        .Add<DoSendSkillCharacterMessage>(Send)
        .Add<DoSetAbnormalStatus>(static (_, proxy) =>
        {
            // The engine has given it already: this is the moment in which it is seen.
            if (!proxy.ExecSkillCanselInvalidAtk())
                proxy.ShowBuffs();
        })
        .Add<DoChangeSpSkillVariation>(static (action, proxy) => proxy.ExSpSkillVariation = action.spSkillVariation)
        .Add<DoSkipWexelVisibilityChangeEffectOnce>(static (_, proxy) =>
            (proxy.Attribute == CharacterAttribute.Default ? proxy.PairProxy : proxy)?.SkipWexelVisibilityChangeEffectOnce())
        .Add<DoWexelAuraDispOff>(static (_, proxy) => proxy.StopWexelAuraInCurrentActionSet())
        .Add<DoPlayTimeline>(static (action, proxy) => proxy.PlayTimeline(action.IdOf(action.timelineNumber),
            managementId: 0, loopPlay: false))
        .Add<DoPlaySequentialTimeline>(PlaySequence)
        .Add<DoChangeBattleSceneMode>(ChangeSceneMode)
        .Add<DoChangeCamera>(ChangeCamera)
        .Add<DoSetTimeStop>(static (action, proxy) =>
        {
            // End starts nothing here. The last argument is true for Begin only, so any other
            // status starts the effect with false.
            if (action.status != DoSetTimeStop.Status.End)
                BattleProxy.BattleManager?.timeStopManager.StartTimeStopEffect(proxy.Handle, action.stopTime,
                    action.status == DoSetTimeStop.Status.Begin);
        })
        .Add<DoBackBattleTime>(static (_, _) => BattleProxy.SendEvent(BattleProxyEventType.Calmivorn))
        .Add<DoBackBattleTimeEnd>(static (_, _) => BattleProxy.SendEvent(BattleProxyEventType.CalmivornEnd))
        .Add<DoLaunchBullet>(static (action, proxy) => proxy.LaunchBullet(action.bulletId, 0))
        .Add<DoLaunchBulletTargetDelay>(static (action, proxy) =>
            proxy.SetBulletDelayInfo(action.bulletId, action.entryId, action.targetType, action.delayTime))
        .Add<DoEraseBullet>(static (action, proxy) =>
        {
            proxy.EraseBullets(action.bulletId);
            // The pair's bullets of the same id go only if the action asks for it, and a proxy
            // without a pair is no error.
            if (action.erasePairCharacterBullet)
                proxy.PairProxy?.EraseBullets(action.bulletId);
        })
        .Add<DoSendBulletMessage>(static (action, proxy) =>
        {
            proxy.IgniteBullets(action.bulletId);
            if (action.sendPairCharacter)
                proxy.PairProxy?.IgniteBullets(action.bulletId);
        });

    /// <summary>
    /// Makes the pair take up a set, with this proxy as its pair and this proxy's target and skill
    /// range as its own.
    /// </summary>
    static void LetPairAct(DoRequestPairChracterAttackActionSet action, CharacterProxy proxy)
    {
        // Say this proxy runs set A at entry 2 and the action names entry 5: SameAction gives A at
        // 5, and the last case gives A at 2. ActionSetId takes both from the action.
        var (set, entry) = action.requestType switch
        {
            DoRequestPairChracterAttackActionSet.RequestType.ActionSetId =>
                (HashString.Create(action.actionSetId), action.actionSetEntryId),
            DoRequestPairChracterAttackActionSet.RequestType.SameAction => (proxy.CurrentActionSetId, action.actionSetEntryId),
            _ => (proxy.CurrentActionSetId, proxy.CurrentActionSetEntryId),
        };
        // An invalid set is dropped here, so the pair goes on with what it does.
        if (set.Valid)
            proxy.PairProxy?.RequestChangeActionSet(set, entry, proxy.Handle, Proxies.SelfOf(proxy.CurrentActionSetTargetHandle),
                proxy.CurrentSkillRange,
                skillManageId: CharacterProxyManager.GetSkillManageId(action.actionSetId));
    }

    static void Send(DoSendSkillCharacterMessage action, CharacterProxy proxy)
    {
        if (action.sendTarget == DoSendSkillCharacterMessage.SendTarget.Parent)
        {
            // Only a character made by CreateSkill has its message passed up; for others the
            // Parent case ends without one.
            if (proxy.SubAttribute == CharacterSubAttribute.CreateSkill)
                Proxies.GetCharacterProxy(proxy.ParrentHandle)?.Hear(action.message);
            return;
        }
        // Each child is looked up by handle. One without a proxy, or of a type the action isn't
        // meant for, is skipped and the rest still hear it.
        foreach (var handle in proxy.ChildHandle)
            if (Proxies.GetCharacterProxy(handle) is { } called && action.IsMeant(called.SkillCharacterType))
                called.Hear(action.message);
    }
}
