/*
 * Copies what a mind may want to know about its character into variables of its state machine,
 * where later actions and conditions can read it. Do takes the values from Character, its status
 * and gauges, or from what Mind keeps for each skill slot. PMGetSituationParam writes variables
 * with fixed names, while the others write to those chosen in the authored data. Where a value
 * does not exist, some store 0 or false and others leave the variable as it was, so a machine may
 * still hold an earlier answer.
 */
using System.Numerics;

namespace Qov.AI;

/// <summary>How it is with itself.</summary>
[Sets("IN_IsEnemy", typeof(bool)), Sets("IN_IsMatch", typeof(bool)), Sets("IN_Helth", typeof(float))]
[Sets("IN_IsBoss", typeof(bool)), Sets("IN_MyPos", typeof(Vector3)), Sets("IN_MyWaistPos", typeof(Vector3))]
public sealed partial class PMGetSituationParam() : MindAction(Work.Once)
{
    static readonly Vector3 waistOffset = new(0, 0.3f, 0);

    protected override void Do()
    {
        // These names and types repeat the Sets attributes above, and machines find the variables
        // by name, so a change here has to be made there too.
        Machine.Variable<bool>("IN_IsEnemy") = Character.IsCharacterSide(CharacterSide.Enemy);
        Machine.Variable<bool>("IN_IsMatch") = BattleManager.Instance.vsMode;
        Machine.Variable<bool>("IN_IsBoss") = Character.IsCharacterAttribute(CharacterAttribute.Boss);
        // Without a status this is 0, which reads the same as having no HP left.
        Machine.Variable<float>("IN_Helth") = Character.Status?.GetLeftHpRate() ?? 0;
        Machine.Variable<Vector3>("IN_MyPos") = Character.Position;
        // The offset goes straight up and does not turn with the bone. Without that bone, a
        // character at (2, 0, 5) gives (2, 0.3, 5).
        Machine.Variable<Vector3>("IN_MyWaistPos") =
            (Character.BoneTable.GetBoneTransform(CharacterBoneList.Bone.NULL)?.Position ?? Character.Position) + waistOffset;
    }
}

/// <summary>From how far it can use a skill.</summary>
public sealed partial class PMGetSkillRange() : MindAction(Work.Once)
{
    [Authored] public SkillSlotType skillSlotType = SkillSlotType.Attack;
    [Authored(Sets = true)] public Var<float> skillRange;

    /// <summary>
    /// A range of 0 can also mean that there is no status to ask.
    /// </summary>
    protected override void Do() => skillRange.Set(Machine, Character.Status?.GetSkillRange(skillSlotType) ?? 0);
}

/// <summary>Whether it could use a skill now.</summary>
public sealed partial class PMCanUseSkill() : MindAction(Work.Once)
{
    [Authored] public SkillSlotType SkillType = SkillSlotType.Attack;
    [Authored(Sets = true)] public Var<bool> storeUse;

    protected override void Do()
    {
        // An assist is somebody else of the team, so the team is asked and not the mind's own
        // list. Without a team the variable keeps its old value.
        if (SkillType != SkillSlotType.Assist)
            storeUse.Set(Machine, Mind.canUseSkill[(int)SkillType]);
        else if (Character.MyTeam is { } team)
            storeUse.Set(Machine, team.CanUseUsableTeamUnit(TeamUnitInfo.MemberType.Assist));
    }
}

/// <summary>Sends "TRUE" while it, or its target, does something that its action set tells minds of.</summary>
[Sends("TRUE")]
public sealed partial class PMGetActionState() : MindAction(Work.Always)
{
    [Authored] public AICharacterActionStatus[] CheckStatus = [];
    [Authored] public bool IsMyStatus;
    [Authored(Sets = true)] public Var<bool> storeResult = false;

    CharacterObject? watched;

    protected override void OnEnter()
    {
        // Do only ever writes true, so the answer of an earlier run has to be cleared here.
        storeResult.Set(Machine, false);
        // Chosen once on entering: if the mind turns to another target meanwhile, the old one is
        // watched until the action is entered again.
        watched = IsMyStatus ? Character : Mind.Target;
        base.OnEnter();
    }

    protected override void Do()
    {
        // When the watched one is gone the action finishes, and storeResult keeps what it had by
        // then.
        if (!watched.Exists())
            Finish();
        else if (watched.ActionController is { } controller && CheckStatus.Contains(controller.AICharacterActionStatus))
        {
            // Stored before the event goes out, so whoever reacts to "TRUE" already reads true. It
            // stays true after the watched action has ended, until the next OnEnter.
            storeResult.Set(Machine, true);
            Fire("TRUE");
        }
    }
}

/// <summary>Which kind of mind it is, and how good.</summary>
public sealed partial class PMGetAIParam() : MindAction(Work.Once)
{
    [Authored(Sets = true)] public Var<int> storeAIID = 0, storeAILevel = 0;

    protected override void Do()
    {
        storeAIID.Set(Machine, Mind.AIID);
        storeAILevel.Set(Machine, Mind.AILevel);
    }
}

/// <summary>Its share of the most HP.</summary>
public sealed partial class PMGetHP() : MindAction(Work.Once)
{
    [Authored(Sets = true)] public Var<float> storeHP;

    /// <summary>
    /// Taken from the mind's own figure, whereas "IN_Helth" asks the status directly.
    /// </summary>
    protected override void Do() => storeHP.Set(Machine, Mind.hitPoint);
}

/// <summary>How often it can still use a skill, and for how long that has rested.</summary>
public sealed partial class PMGetSkillInfo() : MindAction(Work.Once)
{
    [Authored] public SkillSlotType SkillType = SkillSlotType.Attack;
    [Authored(Sets = true)] public Var<int> storeSkillCount = 0;
    [Authored(Sets = true)] public Var<float> storeSkillCoolTime = 0;

    protected override void Do()
    {
        // Both lists are indexed by the slot's number, so SkillType must be a slot that they have
        // room for.
        storeSkillCount.Set(Machine, Mind.skillRemainder[(int)SkillType]);
        storeSkillCoolTime.Set(Machine, Mind.skillCoolTime[(int)SkillType]);
    }
}

/// <summary>Which skills it could use now, by their slots.</summary>
public sealed partial class PMCanUseSkillAll() : MindAction(Work.Once)
{
    [Authored(Sets = true)] public Var<bool[]> storeUseSkill;

    protected override void Do()
    {
        // The array is made only when there is none or its length is wrong; otherwise the same one
        // is filled again, which spares an allocation. Whoever wants to keep an earlier answer
        // must copy it, because the next run overwrites it.
        if (storeUseSkill.In(Machine) is not { Length: (int)SkillSlotType.Count } can)
            storeUseSkill.Set(Machine, can = new bool[(int)SkillSlotType.Count]);
        // Each slot is asked of the status here, not of the mind's list or the team as in
        // PMCanUseSkill. Without a status they all become false.
        for (int slot = 0; slot < can.Length; slot++)
            can[slot] = Character.Status?.CanUseSkill((SkillSlotType)slot) == true;
    }
}

/// <summary>How far the gauge is that only some statues have.</summary>
public sealed partial class PMGetCharacteristicGauge() : MindAction(Work.Once)
{
    public enum GaugeType { ExpertStage, FamiliarGauge, Fear }

    [Authored] public GaugeType gaugeType = GaugeType.ExpertStage;
    [Authored(Sets = true)] public Var<int> gaugeValue;

    protected override void Do()
    {
        // Null means that this character lacks the gauge, which is different from a gauge at 0.
        int? value = gaugeType switch
        {
            GaugeType.ExpertStage => Character.ExpertStage?.Stage,
            GaugeType.FamiliarGauge => Character.FamiliarGauge?.CurrentGauge,
            _ => Character.FearStage?.FearStage,
        };
        // A gauge at 0 is stored, a missing one leaves the variable untouched.
        if (value is { } known)
            gaugeValue.Set(Machine, known);
    }
}

public sealed partial class PMGetExpertCounterEnable() : MindAction(Work.Once)
{
    [Authored(Sets = true)] public Var<bool> expertCounterEnable;

    protected override void Do()
    {
        // Without an expert stage nothing is written, so the variable's starting value decides
        // what the machine then sees.
        if (Character.ExpertStage is { } expert)
            expertCounterEnable.Set(Machine, expert.ExpertCounterEnable);
    }
}

/// <summary>How far it has drawn its blow.</summary>
public sealed partial class PMGetChargeLevel() : MindAction(Work.Always)
{
    [Authored(Sets = true)] public Var<int> level = 0;
    [Authored(Sets = true)] public Var<bool> isCharge = false;

    protected override void Do()
    {
        // Level and fullness are stored together, so a machine can wait for the highest charge
        // without knowing its number.
        level.Set(Machine, Character.ChargeLevel.level);
        isCharge.Set(Machine, Character.ChargeLevel.max);
    }
}

/// <summary>How much fear one of its blows spreads now.</summary>
public sealed partial class PMGetFearPoint() : MindAction(Work.Once)
{
    [Authored] public int fearPointType;
    [Authored(Sets = true)] public Var<int> fearPointValue;

    protected override void Do()
    {
        // The character's present pattern and the authored type together pick the value; without a
        // fear stage the variable stays as it was.
        if (Character.FearStage is { } fear)
            fearPointValue.Set(Machine, CharacteristicSkillParameter.GetFearPoint(fear.FearPointPatternIndex, fearPointType));
    }
}
