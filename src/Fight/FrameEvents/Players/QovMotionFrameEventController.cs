using GwSystem.GwMotora;
using GwSystem.GwTool;

namespace Qov;

/// <summary>Something that ends when its figure begins another clip.</summary>
public abstract class ManagementSlotOfClip : ManagementSlot;

/// <summary>Lets happen what belongs to the clips of its figure: blows, effects, sounds. They stand still with it while another stops
/// time.</summary>
[Order(40)]
public partial class QovMotionFrameEventController : Component, ObjectMessageReceiver
{
    readonly Action<AnimationData> begun, ended;
    MotionFrameEventPlayer? player;
    AnimatorController? animator;
    bool newAnimationInTimeStop, isSpare;

    public QovMotionFrameEventController()
    {
        begun = OnAnimationBegin;
        ended = OnAnimationEnd;
    }

    public MotionFrameEventPlayer FrameEventPlayer => player ??= new(Get<BaseObject>()!);

    /// <summary>For one who is still to come: his clips have their turn from then on.</summary>
    public void GetReady()
    {
        if (player is not null)
            return;
        player = new(Get<BaseObject>()!);
        FrameEventManager.Instance.RemoveFrameEventPlayer(player);
        isSpare = true;
        Listen();
    }

    bool IsHeld => player is { OwnerObject: { } owner } && player.Rules.IsHeld(owner);

    protected override void OnCreate()
    {
        if (isSpare)
            FrameEventManager.Instance.AddFrameEventPlayer(player!);
    }

    protected override void OnFirstFrame() => Listen();

    void Listen()
    {
        if (animator is not null)
            return;
        animator = Get<AnimatorController>();
        animator?.OnAnimationBegin += begun;
        animator?.OnAnimationEnd += ended;
    }

    protected override void OnEnabled() => player?.ManagementSlotController.OnEnabled();
    protected override void OnDisabled() => player?.ManagementSlotController.OnDisabled();

    protected override void OnFrame()
    {
        if (newAnimationInTimeStop && IsHeld)
            FrameEventPlayer.SetPause(true);
        newAnimationInTimeStop = false;
    }

    protected override void OnDestroyed()
    {
        animator?.OnAnimationBegin -= begun;
        animator?.OnAnimationEnd -= ended;
        player?.OnDispose();
    }

    /// <summary>What is heard of its clips goes on when the figure is gone.</summary>
    public void LetSoundsRunOn() => FrameEventPlayer.ManagementSlotController.Remove<ManagementSlotSound>(0);

    /// <summary>Takes up what a clip that was just begun brings with it in this frame.</summary>
    public void UpdateMotionFrameEventForGasha() => player?.Update();

    void OnAnimationBegin(AnimationData clip)
    {
        FrameEventPlayer.NotifyAnimationBegin();
        newAnimationInTimeStop |= IsHeld;
    }

    void OnAnimationEnd(AnimationData clip) => FrameEventPlayer.NotifyAnimationRunOut();

    public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.ActionSetChanged:
                FrameEventPlayer.NotifyActionSetChanged();
                break;
            case ObjectMessage.Type.AnimationChanged: // some blows end with their clip
                FrameEventPlayer.ManagementSlotController.StopAll<ManagementSlotOfClip>(withoutZeroIdSlot: true);
                break;
            case ObjectMessage.Type.ActionStageChanged when data.Is(out int stage):
                FrameEventPlayer.ActionStage = stage;
                break;
            case ObjectMessage.Type.TimeStopStatusReceived or ObjectMessage.Type.TimeStopStatusRemoved:
                FrameEventPlayer.SetPause(messageType == ObjectMessage.Type.TimeStopStatusReceived);
                break;
            case ObjectMessage.Type.StopMotionFrameEvent:
                FrameEventPlayer.NotifyStopMotionFrameEvent();
                break;
        }
    }
}
