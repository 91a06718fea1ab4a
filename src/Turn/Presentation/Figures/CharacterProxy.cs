using System.Numerics;

namespace Qov.dtbattle;

/// <summary>
/// What is seen of one character of the turn battle. The engine's <see cref="Character"/> decides what happens, the proxy shows it: plays
/// action sets and effects, moves the model, lets hits be felt. There is one for each model, also for paired figures and those
/// that skills call.
/// </summary>
public sealed partial class CharacterProxy
{
    readonly FigureLook look = new();

    static CharacterProxyManager Manager => CharacterProxyManager.Instance;

    /// <summary>It is shown with the next thing that it does.</summary>
    public bool NextActionVisibleFlag { get; set; }

    /// <param name="characterId">The name of its model.</param>
    public CharacterProxy(ObjectHandle handle, CharacterAttribute attribute, string characterId)
    {
        Handle = handle;
        Attribute = attribute;
        CharacterId = characterId;
        PersonalId = StatueActionResourceUtil.GetPersonalIdFromCharacterId(characterId);
        actionController = new(this);
        Self = [handle];
        hasActed = Wait.Until(HasActed, $"{characterId} to end what it does");
        hasArrived = Wait.Until(() => way == Way.None || IsGone, $"{characterId} to reach its place");
        hasFelt = Wait.While(IsPlayBufEffect, "a buff's effect");
        hasFeltTurnEnd = Wait.While(() => !PauseTimeStop && (IsPlayBufEffect() || (isHurtByBuff && RequestedActionSetRunning)),
            $"{characterId} to feel the end of the turn");
        hasFallenByBuff = Wait.While(() => !PauseTimeStop && RequestedActionSetRunning, $"{characterId} to fall");
        showingBuff = new(OnBuffAction);
        feelingTurnEnd = new(OnTurnEndBuffReaction);
    }

    /// <summary>Itself alone, as the target of something; and nobody. No list of targets is ever changed.</summary>
    public List<ObjectHandle> Self { get; }
    public static readonly List<ObjectHandle> Nobody = [];

    // Who it is

    public ObjectHandle Handle { get; }
    public CharacterAttribute Attribute { get; }
    public CharacterSubAttribute SubAttribute { get; set; }
    public string CharacterId { get; }

    public string StatueId { get; private set; } = "";
    public string PersonalId { get; }
    public int PersonalIdValue => int.TryParse(PersonalId, out int id) ? id : 0;

    /// <summary>Which of the person's statues it is: the last two digits of the statue's id.</summary>
    public int ClassificationIdValue => StatueId.Length >= 2 && int.TryParse(StatueId.AsSpan(StatueId.Length - 2), out int id) ? id : 0;

    public int Rare { get; private set; } = 3;
    public StatueCueSheetKey StatueCueSheetKey { get; set; }
    public SkillCharacterType SkillCharacterType { get; set; }

    /// <summary>None while the model isn't there.</summary>
    public CharacterObject? GetCharacterObject() => Manager.GetObject(Handle, ObjectType.Character) as CharacterObject;

    /// <summary>Whom it shows; null for those whom only a skill has called.</summary>
    public Character? Fighter => BattleProxy.BattleManager?.GetCharacter(Handle);

    public bool HasStatueAttribute(StatueAttributeType wanted)
    {
        foreach (var tribe in tribes)
            if (tribe.tribeTypeId == wanted)
                return true;
        return false;
    }

    /// <summary>Its model is there.</summary>
    public void Init(BaseStatueInfo statue) => Init(statue.statueId, statue.rare, statue.tribeTypeList);

    List<TribeType> tribes = [];

    /// <summary>As a double of somebody.</summary>
    public void Init(CharacterProxy original) => Init(original.StatueId, original.Rare, original.tribes);

    void Init(string statueId, int rare, List<TribeType> belongsTo)
    {
        StatueId = statueId;
        Rare = rare;
        DieActionFlag = false;
        tribes = belongsTo;
        if (GetCharacterObject() is not { } model)
            return;
        model.SetObserver(this);
        if (Attribute == CharacterAttribute.Stand)
            model.SetShadowMode(castShadow: false);
        actionController.Init(model, CharacterId, Attribute == CharacterAttribute.Stand);
        timelineController = model.Get<CharacterTimelineController>() ?? model.Object.Add<CharacterTimelineController>();
        timelineController.Init(this);
        bullets ??= new(this);
    }

    /// <summary>It leaves the battle for good.</summary>
    public void Dispose() => bullets?.Dispose();

    // Whom it belongs to

    public ObjectHandle ParrentHandle { get; set; }
    public List<ObjectHandle> ChildHandle { get; } = new(4);

    /// <summary>Whose skill it shows: that of whom has called it, of the one beside whom it fights, or its own.</summary>
    public Character? User =>
        (SubAttribute == CharacterSubAttribute.CreateSkill ? Manager.GetCharacterProxy(ParrentHandle)?.User : null)
        ?? (Attribute == CharacterAttribute.Stand ? PairProxy?.Fighter : Fighter);

    public CharacterProxy? PairProxy => Manager.GetCharacterProxy(CurrentActionSetPairHandle);

    // How it is

    public bool visibleFlag { get; private set; } = true;
    public bool Retired { get; set; }

    /// <summary>It falls, and does nothing else any more.</summary>
    public bool DieActionFlag { get; set; }

    public bool PauseTimeStop { get; private set; }
    public bool EscapeMoveFlag { get; set; }

    /// <summary>It acts in a special skill's scene.</summary>
    public bool ExSpSkillSceneCharacter { get; private set; }

    public void SetupCutSceneActorMode()
    {
        ExSpSkillSceneCharacter = true;
        GetCharacterObject()?.SetupCutSceneActorMode();
    }

    /// <summary>What is heard of it goes on when it is gone.</summary>
    public void LetSoundsRunOn() => GetCharacterObject()?.Get<QovMotionFrameEventController>()?.LetSoundsRunOn();

    /// <summary>The player touched it in this frame.</summary>
    public bool MyPageTouch { get; set; }

    public Vector3 StartPosition { get; set; }
    public Quaternion StartRotation { get; set; } = Quaternion.Identity;

    public void OnFrame(float deltaTime)
    {
        actionController.OnFrame(deltaTime);
        bool isHeld = actionController.InHitStop && CheckCurrentActionSetOption(DTBattleActionSetPlayOption.Damage);
        if (GetCharacterObject() is { } model)
            look.Update(model, PauseTimeStop ? 0 : deltaTime, isHeld);
        UpdateWay();
        UpdateMoveSkill(deltaTime);
        UpdateFall(deltaTime);
        UpdateBulletDelay(PauseTimeStop ? 0 : deltaTime);
    }

    /// <summary>Others are in the picture now: fades where it would hide them.</summary>
    public void SetGivesWay(bool gives) => look.GivesWay = gives;

    public void OnFrameEnd(float deltaTime)
    {
        UpdateAttackHitReaction(deltaTime);
        actionController.OnFrameEnd(deltaTime);
        if (GetCharacterObject() is { } model)
            look.GiveWay(model);
        MyPageTouch = false;
    }

    public void SetVisibility(bool visible) => GetCharacterObject()?.SetVisibility(visible);

    /// <summary>Of the figure that fights beside it.</summary>
    public void SetWexelVisibility(bool visible)
    {
        if (Attribute == CharacterAttribute.Default)
            Manager.GetCharacterProxy(Fighter?.PairHandle ?? default)?.SetVisibility(visible);
    }

    /// <summary>Leaves the stage for good, or until somebody revives it. Whom a skill has called is gone with its model.</summary>
    public void SetRetire()
    {
        if (ParrentHandle.Valid && SubAttribute == CharacterSubAttribute.CreateSkill)
        {
            Manager.GetCharacterProxy(ParrentHandle)?.ChildHandle.Remove(Handle);
            Manager.DisposeCharacter(Handle);
            return;
        }
        SetWexelVisibility(false);
        Retired = true;
    }

    public void SetBeginTimeStopPause(bool paused)
    {
        if (PauseTimeStop == paused)
            return;
        PauseTimeStop = actionController.TimeStopPause = paused;
        PauseKeys();
    }

    /// <summary>A special skill's scene lies over the fight, and it has no part in it.</summary>
    public bool SpSkillPause => actionController.SpSkillPause;

    public void SetSpSkillPause(bool paused)
    {
        actionController.SpSkillPause = paused;
        PauseKeys();
    }

    /// <summary>What its clips bring stands still until the last reason is gone. What lasts on it is seen in stopped time, too.</summary>
    void PauseKeys()
    {
        GetCharacterObject()?.Get<QovMotionFrameEventController>()?.FrameEventPlayer.SetPause(PauseTimeStop || SpSkillPause);
        timelineController?.SetEffectPause(PauseTimeStop && SpSkillPause);
    }

    /// <param name="pauseCheck">A special skill's scene and hit stops count too.</param>
    public bool IsPause(bool pauseCheck) => PauseTimeStop || (pauseCheck && (actionController.SpSkillPause || actionController.InHitStop));

    public void SetHitStop(float seconds, bool fromPair = false)
    {
        actionController.SetHitStop(seconds);
        if (!fromPair)
            PairProxy?.SetHitStop(seconds, fromPair: true);
    }
}

// Hears what becomes of its model.
public sealed partial class CharacterProxy : ICharacterObjectObserver
{
    void ICharacterObjectObserver.OnObjectEnable() { }
    void ICharacterObjectObserver.OnObjectDisable() { }
    void ICharacterObjectObserver.OnVisibilityChanged(bool visible, bool timelinePlay)
    {
        visibleFlag = visible;
        timelineController?.OnVisibilityChanged(visible, timelinePlay);
        if (Attribute == CharacterAttribute.Stand)
            PairProxy?.timelineController?.UpdateAura(visible);
    }
}
