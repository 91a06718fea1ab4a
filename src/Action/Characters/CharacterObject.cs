namespace Qov;

/// <summary>A fighter of the action battle. Its neighbours on the same object move it, let it think, strike and be hit.</summary>
[Order(10)]
public partial class CharacterObject : ModelObject
{
    readonly CharacterStatus status;
    readonly BattleManager.BattleEvent heard;
    CharacterEntry? learned;

    public CharacterObject()
    {
        status = new(this);
        heard = OnBattleEvent;
        compare = Compare;
        MagneticForce = new(this);
        RandomTargetWarp = new(this);
    }

    // Who it is

    /// <summary>The name of its model: also that of its action sets and clips.</summary>
    public string CharacterId { get; private set; } = "";
    public string ModelId => CharacterId;

    /// <summary>The number of the person in this costume.</summary>
    public string PersonalId { get; private set; } = "";
    public int PersonalIdValue { get; private set; }

    /// <summary>Which of the person's statues it is, for pose and voice.</summary>
    public int ClassificationIdValue { get; private set; }

    public ModelTable.Param? ModelParameter { get; private set; }
    public CommonAnimationType CommonAnimationType => ModelParameter?.commonAnimationType ?? CommonAnimationType.CB_TYPE_MEDIUM;
    public StatueCueSheetKey statueCueSheetKey { get; set; }
    public CharacterSide Side { get; private set; }
    public CharacterAttribute Attribute { get; set; }
    public int SupportSkillId { get; private set; } = GameConst.InvalidSkillId;
    public bool IsSupportSkillValid => status.SearchGetSkillSlotBySkillId(SupportSkillId, out _);

    public void SetCharacterId(string characterId)
    {
        CharacterId = characterId;
        PersonalId = StatueActionResourceUtil.GetPersonalIdFromCharacterId(characterId);
        PersonalIdValue = int.TryParse(PersonalId, out int id) ? id : 0;
        ModelParameter = ModelTable.GetParameter(HashString.Create(characterId));
    }

    /// <summary>For one who is still to come: it knows its model, and hears what happens to its body.</summary>
    public void GetReady(string characterId)
    {
        SetCharacterId(characterId);
        Listen();
    }

    /// <summary>What it is worth. One who is still to come learns it ahead.</summary>
    public void Learn(CharacterEntry entry)
    {
        learned = entry;
        string statueId = entry.statueInfo.statueId;
        ClassificationIdValue = statueId.Length > 2 && int.TryParse(statueId.AsSpan(statueId.Length - 2), out int number) ? number : 0;
        statueCueSheetKey = entry.statueCueSheetKey;
        SupportSkillId = entry.supportSkillId;
        Attribute |= entry.attribute;
        characteristicAffectList = CharacteristicTable.EquipMindAffectList(
            CharacteristicTable.GetAffectList(entry.statueInfo.characteristicList), entry.mindList);
        PairCharacterDistanceLimit = entry.statueInfo.wexelRange;
        JoinSide(entry.side);
        SetupGift();
        status.SetStatueInfo(entry);
    }

    public override void SetFromServerData(CharacterEntry entry)
    {
        if (!ReferenceEquals(learned, entry))
            Learn(entry);
        status.Begin();
        if (entry.aiId < 0 || Mind is null)
            return;
        Mind.Setup(entry.aiId);
        if (IsCharacterSide(CharacterSide.Enemy) && !IsCharacterAttribute(CharacterAttribute.MapGimmick))
            Mind.Run();
    }

    /// <summary>It is complete, and its neighbours can ask for everything.</summary>
    /// <param name="specialSkillSceneCharacter">It is an actor.</param>
    public void OnInitialize(bool specialSkillSceneCharacter)
    {
        SpecialSkillSceneCharacter = specialSkillSceneCharacter;
        TimelineController?.OnCharacterInitialize();
    }

    /// <summary>A blow has just landed, its own or another's: nothing goes on, but what is pressed in this moment counts.</summary>
    public bool IsInHitStop => ActionController is { InHitStop: true };

    public bool IsCharacterSide(CharacterSide side) => Side == side;
    public bool IsCharacterAttribute(CharacterAttribute any) => (Attribute & any) != 0;

    /// <summary>No paired figure. Summons, supports and assists are main characters too.</summary>
    public bool IsMainCharacter => !IsCharacterAttribute(CharacterAttribute.Sub);

    /// <summary>Comes for one action.</summary>
    public bool UsableStatue => IsCharacterAttribute(CharacterAttribute.Support | CharacterAttribute.Assist);
    public bool IsPlayerMainCharacter => Side == CharacterSide.Player
        && !IsCharacterAttribute(CharacterAttribute.Sub | CharacterAttribute.SkillCharacter);

    /// <summary>The one whom the player leads now, and the one whom its own team does.</summary>
    public bool IsPlayerControlMainCharacter => TeamManager.Instance.GetControllerCharacter() == this;
    public bool IsTeamControlMainCharacter => MyTeam?.GetControllerCharacter() == this;

    /// <summary>An actor of a special skill's scene; the one whose scene plays.</summary>
    public bool SpecialSkillSceneCharacter { get; set; }
    public bool SpecialSkillCutSceneBegun { get; set; }

    // Its parts

    public override BaseStatus? Status => status;
    public AffectStatus Affect => status.Affect;
    public GamePlayPad? Pad => field ??= Get<GamePlayPad>();
    public AI.QovAIController? Mind => field ??= Get<AI.QovAIController>();
    public QovCharacterTimelineController? TimelineController => field ??= Get<QovCharacterTimelineController>();
    public QovCharacterActionController? ActionController => field ??= Get<QovCharacterActionController>();

    /// <summary>A summon has none.</summary>
    public TeamController? MyTeam => TeamManager.Instance.GetTeamController(Main.Handle);

    /// <summary>What it is by nature, and whom that makes it hit harder.</summary>
    public List<CharacteristicTable.Affect>? characteristicAffectList { get; private set; }

    /// <summary>Itself, or the one that it fights beside.</summary>
    CharacterObject Main => IsMainCharacter ? this : PairCharacter ?? this;
}
