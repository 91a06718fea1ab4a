/*
 * Turns messages and battle events into changes of the action set, of flags and of clip speed.
 * Messages from a pair or a skill character only gather as bits, to be asked for later. Object
 * messages come in through OnMessageRecieve and battle events through OnBattleEvent, and both hand
 * the longer cases to the private methods below. These change the set in two ways:
 * RequestChangeActionSet enters a request at ActionFlow priority, while ChangeActionSetDirect
 * executes the set at once.
 */
using static Qov.BattleManager;

namespace Qov;

// What it hears: from others of its pair, from whoever hands it to the player, from the battle.
public partial class QovCharacterActionController
{
    public void ReceivePairCharacterMessage(PairCharacterMessage message) => pairCharacterMessage |= message;
    /// <summary>
    /// One shared bit is enough: asked for A | B, it is true when only B has come.
    /// </summary>
    public bool IsPairCharacterMessage(PairCharacterMessage any) => (pairCharacterMessage & any) != 0;
    public void ReceiveSkillCharacterMessage(SkillCharacterMessage message) => skillCharacterMessage |= message;
    public bool IsSkillCharacterMessage(SkillCharacterMessage any) => (skillCharacterMessage & any) != 0;

    public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.AttackDealt when data.Is(out AttackDealtMessageData dealt): StopWithBlow(dealt.attackCollision); break;
            case ObjectMessage.Type.BeginUnderPlayerControl: BeginUnderPlayerControl(data.As<CharacterObject>()); break;
            case ObjectMessage.Type.EndUnderPlayerContorl: EndUnderPlayerControl(); break;
            // OnFrameEnd also returns early while the machine is stopped, so knock-back, pulls and
            // the countdown of a hit stop wait too.
            case ObjectMessage.Type.BeginPause: machine.Runs = false; break;
            case ObjectMessage.Type.EndPause: machine.Runs = true; break;
            // The mark goes on the running set, not on a request. Other ways of ending a time stop
            // leave the options alone.
            case ObjectMessage.Type.TimeStopStatusRemoved
                when data.Is(out TimeStopStatusRemoveType way) && way == TimeStopStatusRemoveType.ReverseTimeStop:
                CurrentActionSetOption |= (int)ActionSetOption.ReverseTimeStop;
                break;
            case ObjectMessage.Type.CounterSucceed
                when data.Is(out CounterSuccessMessageData counter) && counter.status == AttackReceiver.Status.CharacteristicCounter:
                machine.Runs = true;
                // The machine started above is this controller's own, but the request goes to the
                // statue's main character, which may be another one.
                BattleUtility.GetStatueMainCharacter(Character)?.ActionController?
                    .RequestChangeActionSet(GameConst.BattleCharacteristicCounterActionName);
                break;
        }
    }

    void BeginUnderPlayerControl(CharacterObject? previous)
    {
        bool isSub = !Character.IsMainCharacter;
        if (isSub)
        {
            // A paired figure starts hidden and at its partner's place, before any set is chosen
            // for it.
            Character.SetVisibility(false);
            if (Character.PairCharacter is { } pair)
            {
                Character.Position = pair.Position;
                Character.Rotation = pair.Rotation;
            }
        }
        if (!Character.UsableStatue)
        {
            // A dead main character keeps its set; a paired figure is sent to idle even when dead.
            if (isSub || Character.Status?.IsDead() != true)
                RequestChangeActionSet(GameConst.BattleIdleActionName);
            return;
        }
        if (isSub)
        {
            ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.ActionFlow);
            return;
        }
        // Called while the other one reels, it answers the blow.
        bool isAnswer = previous?.ActionController?.CheckCurrentActionSetOption(ActionSetOption.Damage) == true;
        bool isAssist = Character.IsCharacterAttribute(CharacterAttribute.Assist);
        // A statue that is both assist and support enters as an assist.
        ChangeActionSetDirect(isAssist ? GameConst.BattleAssistActionName : GameConst.BattleSupportActionName, 0,
            ActionSetPriority.UsableStatueAction, isAnswer ? ActionSetOption.Reversal : ActionSetOption.None);
    }

    void EndUnderPlayerControl()
    {
        // One that idles already is left alone, as executing the set would begin it anew.
        if (Character.UsableStatue && CurrentActionId != GameConst.BattleIdleActionName)
            ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.UsableStatueAction);
    }

    /// <summary>The player goes on after a defeat.</summary>
    /// <param name="force">Not only the one whom he leads.</param>
    public void NotifyContinue(bool force)
    {
        if (force || Character.IsPlayerControlMainCharacter)
            RequestChangeActionSet(GameConst.BattleContinueActionName);
    }

    void OnBattleEvent(BattleEventType eventType, QovObject? who, float arg1, float arg2)
    {
        switch (eventType)
        {
            case BattleEventType.BeginKivakiMode: RunFaster(); break;
            case BattleEventType.EndKivakiMode: RunAsBefore(); break;
            // This case comes first, so a character's own death never reaches LosePair.
            case BattleEventType.Dead when who == Character: PrecedeInputReserveSkill.Clear(); break;
            case BattleEventType.Dead when !Character.IsMainCharacter && Character.IsPairCharacter(who): LosePair(); break;
        }
    }

    /// <summary>Runs that began before the rush mode profit from it too.</summary>
    void RunFaster()
    {
        if (CurrentActionId != GameConst.BattleRunActionName || !Character.IsTeamControlMainCharacter
            || Character.Status?.IsKivakiAffectEnable(KivakiAffectType.NoramlActionAndRunSpeedUp) != true)
            return;
        if (ActionPause)
            animatorController.RestoreSpeed();
        // Only a speed not yet raised is multiplied. With a base of 1 and a rate of 1.2, the first
        // call gives 1.2 and a second changes nothing.
        if (animatorController.Speed <= currentAnimationNotKivakiPlaySpeed)
            animatorController.Speed *= Character.KivakiSpeedUpRate;
        animatorController.StoreSpeed();
    }

    void RunAsBefore()
    {
        if (Character.Side != CharacterSide.Player)
            return;
        // Unlike RunFaster, this doesn't ask which set is running.
        animatorController.Speed = currentAnimationNotKivakiPlaySpeed;
        animatorController.StoreSpeed();
    }

    void LosePair()
    {
        // A hidden figure or an assist keeps its set, but loses its reserved skill all the same.
        if (Character.Visible && !Character.IsCharacterAttribute(CharacterAttribute.Assist))
            ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.Die);
        PrecedeInputReserveSkill.Clear();
    }
}
