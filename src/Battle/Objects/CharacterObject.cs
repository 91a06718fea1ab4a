using System.Numerics;

namespace Qov;

/// <summary>A fighter of the action battle. Its neighbours on the same object move it, let it think, strike and be hit.</summary>
[Order(10)]
public partial class CharacterObject : ModelObject
{
    // Who it is

    /// <summary>The name of its model: also that of its action sets and clips.</summary>
    public string CharacterId { get; private set; } = "";
    public string ModelId => CharacterId;
    public string PersonalId => StatueActionResourceUtil.GetPersonalIdFromCharacterId(CharacterId);
    public int PersonalIdValue => int.TryParse(PersonalId, out int id) ? id : 0;

    /// <summary>Which of the person's statues it is, for pose and voice.</summary>
    public int ClassificationIdValue { get; private set; }

    public CommonAnimationType CommonAnimationType { get; set; } = CommonAnimationType.CB_TYPE_MEDIUM;
    public StatueCueSheetKey statueCueSheetKey { get; set; }
    public CharacterSide Side { get; set; }
    public CharacterAttribute Attribute { get; set; }
    public int SupportSkillId { get; set; } = GameConst.InvalidSkillId;

    /// <summary>Its layers tell whom it meets, and whose blows it takes.</summary>
    public void JoinSide(CharacterSide side)
    {
        Side = side;
        Object.Layer = (int)(side == CharacterSide.Enemy ? CollisionLayer.Enemy : CollisionLayer.Player);
        Object.Find("receiver")?.Layer = (int)GameConst.GetAttackReceiveCollisionLayer(side);
    }

    public void SetCharacterId(string characterId) => CharacterId = characterId;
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
    public AffectStatus Affect { get; } = new();
    public GamePlayPad? Pad => Get<GamePlayPad>();
    public QovCharacterActionController? ActionController => Get<QovCharacterActionController>();
    public TeamController? MyTeam => null;
    public MagneticForceStatus? MagneticForce => null;
    public ExpertStageStatus? ExpertStage => null;
    public FamiliarGaugeStatus? FamiliarGauge => null;
    public FearStageStatus? FearStage => null;
    public RandomTargetWarp? RandomTargetWarp => null;

    readonly CharacterStatus status = new();

    public override void OnMessageRecieve<T>(ObjectMessage.Type messageType, T data)
    {
        if (data is DealDamageMessageData hit && messageType == ObjectMessage.Type.DealDamage)
            TakeDamage(hit);
        else if (data is HpRecoverMessageData help && messageType == ObjectMessage.Type.HpRecover)
            BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Recover, this,
                help.maxHpPercentMode ? status.RecoverHpByRate(help.recoverValue * 0.01f) : status.RecoverHp(help.recoverValue));
    }

    void TakeDamage(in DealDamageMessageData hit)
    {
        if (hit.damage <= 0 || status.IsDead())
            return;
        int left = status.GetHp() - hit.damage;
        status.SetHp(hit.CheckAttribute(DamageAttribute.CannotKill) ? Math.Max(1, left) : left);
        BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Damage, this, hit.damage, (int)hit.damageAttribute);
        if (!status.IsDead())
            return;
        BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Dead, this);
        if (GameObjectManager.Instance.GetObjectFromAllType(hit.damageDealerHandle) is { } killer)
            ObjectMessage.SendMessage(ObjectMessage.Type.Kill, killer.Object, hit);
    }
}
