namespace Qov.AI;

/// <summary>
/// The mind of a character that nobody leads: it pushes the character's pad as a player would. One machine judges the situation, another
/// carries out the behaviour that a lottery has drawn for it.
/// </summary>
[Order(-10)]
public partial class QovAIController : Component, ObjectMessageReceiver
{
    public const string RestartEvent = "AI/RESTART", KickEvent = "AI/KICK", DamageEvent = "AI/DAMAGE", InvalidTimeEvent = "AI/INVALID TIME",
        ThinkAgainEvent = "ThinkAgain";

    static readonly int slots = (int)SkillSlotType.Count;

    bool isInit, aiPause, invalidPauseFlag;

    public int AIID { get; private set; }
    public int AILevel { get; private set; }

    /// <summary>It runs.</summary>
    public bool IsValid { get; private set; }

    /// <summary>Whose target is its own: that of whoever has called it.</summary>
    public ObjectHandle ChaseTargetHandle { get; set; }

    public ObjectHandle TargetHandle { get; set; }
    public CharacterObject? Target =>
        GameObjectManager.Instance.GetObject(TargetHandle, GameObjectManager.ObjectType.Normal) as CharacterObject;

    /// <summary>The zone that it heads for when no enemy is left.</summary>
    public SceneObject? TargetSpawn { get; set; }

    /// <summary>Past what stands in its way.</summary>
    public Detour Detour { get; } = new();

    /// <summary>Seconds that it stays alert, and that it leaves the pad to the player.</summary>
    public float ActiveCount { get; private set; }
    public float InvalidCount { get; private set; }

    /// <summary>Its share of the most HP.</summary>
    public float hitPoint { get; private set; }

    // By slot, as of the last frame without a pause
    public bool[] canUseSkill { get; } = new bool[slots];
    public int[] skillRemainder { get; } = new int[slots];
    public float[] skillCoolTime { get; } = new float[slots];

    /// <summary>The character has begun another clip in this frame.</summary>
    public bool IsAnimationChanged { get; private set; }

    public CharacterObject Character => field ??= Get<CharacterObject>()!;

    StateMachine situationFSM => field ??= NewMachine();
    StateMachine BehaviourFSM => field ??= NewMachine();

    /// <summary>What it does now, for those who watch it.</summary>
    public string Behaviour => IsValid ? $"{situationFSM.ActiveState} {BehaviourFSM.Label}/{BehaviourFSM.ActiveState}" : "";

    StateMachine NewMachine()
    {
        const int Variables = 20;
        var machine = Object.Add<AIStateMachine>();
        machine.Runs = false;
        machine.MakeRoom(Variables);
        return machine;
    }

    /// <summary>A draft can have its machines ahead.</summary>
    public void GetReady() => _ = (situationFSM, BehaviourFSM);

    /// <summary>Makes it a mind of this kind. It doesn't run yet.</summary>
    public void Setup(int aiid)
    {
        if (!Bind(aiid))
            return;
        AIID = dataType!.aiId;
        AILevel = dataType.aiLevel;
        if (AIDataManager.Instance.GetTemplate(AIDataManager.SituationTemplate) is not { } situation)
            return;
        situationFSM.Label = "Situattion";
        BehaviourFSM.Label = "Behaviour";
        situationFSM.Install(situation);
        isInit = true;
        invalidPauseFlag = false;
    }

    /// <returns>False if it was never set up.</returns>
    public bool Run()
    {
        if (!isInit)
            return false;
        situationFSM.Runs = true;
        BehaviourFSM.Runs = false;
        situationFSM.SendEvent(RestartEvent);
        if (PauseManager.Instance.IsPause)
            AiPause = true;
        return IsValid = true;
    }

    /// <summary>It can run again.</summary>
    public void Stop()
    {
        if (isInit)
            situationFSM.Runs = BehaviourFSM.Runs = false;
        Character.Pad?.Clear();
        ActiveCount = 0;
        InvalidCount = 0;
        TargetHandle = ChaseTargetHandle = default;
        IsAnimationChanged = IsValid = false;
    }

    /// <summary>Lets another template lead it, one that looks after everything itself: so people walk about in a clan's town.</summary>
    public void SetFsm(string templateName)
    {
        if (AIDataManager.Instance.GetTemplate(templateName) is not { } template)
            return;
        situationFSM.Label = "ClanHome";
        situationFSM.Install(template);
        isInit = invalidPauseFlag = true;
    }

    public void FsmRun()
    {
        situationFSM.Runs = true;
        BehaviourFSM.Runs = false;
    }

    public void ThinkAgain() => situationFSM.SendEvent(ThinkAgainEvent);

    /// <summary>Somebody is there: it is alert for a while.</summary>
    public void SetActive() => ActiveCount = dataType?.activeTime ?? 0;

    bool AiPause
    {
        set
        {
            if (aiPause != value)
            {
                aiPause = value;
                situationFSM.Runs = !value;
                BehaviourFSM.Runs = !value;
            }
        }
    }

    protected override void OnFrame()
    {
        if (!IsValid)
            return;
        Character.Pad?.Clear();
        hitPoint = Character.Status?.GetLeftHpRate() ?? 0;
        if (!invalidPauseFlag)
        {
            bool isPaused = PauseManager.Instance.IsPause;
            if (!isPaused)
                Refresh();
            AiPause = isPaused;
        }
        if (GamePlayPadManager.Instance is { VirtualPadInputExist: true } && Character.IsCharacterSide(CharacterSide.Player)
            && !Character.IsCharacterAttribute(CharacterAttribute.SkillCharacter))
            GiveWay();
    }

    void Refresh()
    {
        ActiveCount = MathF.Max(0, ActiveCount - Clock.Delta);
        InvalidCount = MathF.Max(0, InvalidCount - Clock.Delta);
        if (ActiveCount == 0 && Character.IsCharacterSide(CharacterSide.Enemy) || Target is { Status: { } other } && other.IsDead())
            TargetHandle = default;
        if (Character.Status is not { } status)
            return;
        for (var slot = SkillSlotType.Attack; slot < SkillSlotType.Count; slot++)
        {
            canUseSkill[(int)slot] = status.CanUseSkill(slot);
            skillRemainder[(int)slot] = status.GetSkillUsableCountLeft(slot);
            skillCoolTime[(int)slot] = status.GetSkillCoolTimeCurrent(slot);
        }
    }

    /// <summary>The player has taken the pad himself.</summary>
    void GiveWay()
    {
        if (InvalidCount == 0)
        {
            Interrupt(InvalidTimeEvent);
            TargetHandle = default;
        }
        InvalidCount = GameConst.AutoPlayInvalidTime;
    }

    void Interrupt(string reason)
    {
        BehaviourFSM.Reset();
        BehaviourFSM.Runs = false;
        situationFSM.SendEvent(reason);
    }

    protected override void OnFrameEnd() => IsAnimationChanged = false;

    public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        if (!IsValid)
            return;
        if (messageType == ObjectMessage.Type.AnimationChanged)
            IsAnimationChanged = true;
        if (messageType != ObjectMessage.Type.AttackReceived)
            return;
        if (Character.ActionController?.CheckCurrentActionSetOption(ActionSetOption.Damage) == true)
        {
            Interrupt(DamageEvent);
            TargetSpawn = null;
        }
        SetActive();
    }
}

/// <summary>The machines of a mind run after it has cleared the pad, and before the character reads it.</summary>
[Order(5)]
public partial class AIStateMachine : StateMachine;
