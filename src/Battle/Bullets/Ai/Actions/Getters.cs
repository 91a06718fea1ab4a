/*
 * Copies facts about a character into variables of its mind's machine, where other actions can
 * read them. Three of the actions are declared Work.Once, and PMGetActionState, declared
 * Work.Always, keeps looking and also fires an event. A character without a Status counts as
 * having 0 health and 0 range.
 */
using System.Numerics;

namespace Qov.AI;

/// <summary>How it is with itself.</summary>
[Sets("IN_IsEnemy", typeof(bool)), Sets("IN_Helth", typeof(float))]
[Sets("IN_MyPos", typeof(Vector3)), Sets("IN_MyWaistPos", typeof(Vector3))]
public sealed partial class PMGetSituationParam() : MindAction(Work.Once)
{
    static readonly Vector3 waistOffset = new(0, 0.3f, 0);

    protected override void Do()
    {
        Machine.Variable<bool>("IN_IsEnemy") = Character.IsCharacterSide(CharacterSide.Enemy);
        Machine.Variable<float>("IN_Helth") = Character.Status?.GetLeftHpRate() ?? 0;
        Machine.Variable<Vector3>("IN_MyPos") = Character.Position;
        // The bone's position is preferred, and the character's own serves where that bone is
        // missing. Either way the point is raised by 0.3 on Y.
        Machine.Variable<Vector3>("IN_MyWaistPos") =
            (Character.BoneTable.GetBoneTransform(CharacterBoneList.Bone.NULL)?.Position ?? Character.Position) + waistOffset;
    }
}

/// <summary>From how far it can use a skill.</summary>
public sealed partial class PMGetSkillRange() : MindAction(Work.Once)
{
    [Authored] public SkillSlotType skillSlotType = SkillSlotType.Attack;
    [Authored(Sets = true)] public Var<float> skillRange;

    protected override void Do() => skillRange.Set(Machine, Character.Status?.GetSkillRange(skillSlotType) ?? 0);
}

/// <summary>Whether it could use a skill now.</summary>
public sealed partial class PMCanUseSkill() : MindAction(Work.Once)
{
    [Authored] public SkillSlotType SkillType = SkillSlotType.Attack;
    [Authored(Sets = true)] public Var<bool> storeUse;

    protected override void Do()
    {
        // The team answers for Assist, and Mind.canUseSkill, indexed by the slot's number, for the
        // other slots. Without a team nothing is written, so storeUse keeps its earlier value.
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
        storeResult.Set(Machine, false);
        // Chosen once on entry, so a later change of Mind.Target is not noticed until the action
        // is entered again.
        watched = IsMyStatus ? Character : Mind.Target;
        base.OnEnter();
    }

    protected override void Do()
    {
        if (!watched.Exists())
            Finish();
        else if (watched.ActionController is { } controller && CheckStatus.Contains(controller.AICharacterActionStatus))
        {
            // Stays true until the next OnEnter, since no branch here sets it back, while the
            // event fires at each pass that matches.
            storeResult.Set(Machine, true);
            Fire("TRUE");
        }
    }
}
