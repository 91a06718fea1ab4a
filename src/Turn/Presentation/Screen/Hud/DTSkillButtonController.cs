/*
 * Shows one skill as a button and keeps the state that decides its look and whether it can be
 * pressed. Init fills in the texts, icons and cost marks, then picks a state; OnAnimationStart
 * stores that state, shows or hides the object, fires the matching animation and sets whether the
 * button reacts. The previous state matters, since Init compares against it to choose the
 * animation for a usable skill.
 */
namespace Qov.dtbattle;

/// <summary>A command: what it does, whom it reaches, what it costs, and when it can be used again.</summary>
public partial class DTSkillButtonController : Component
{
    public enum StateType { Blank, Lock, Normal, Disable, Rebirth, On, Out }

    [Authored] public BaseImgButtonCallbackEvent button;
    [Authored] Image skillIconImage;
    [Authored] SceneObject assistImage;
    [Authored] BaseTextBox nameText, reachText, skillCost, cooldownBox;
    [Authored] SceneObject costBase, cooldownBase, reversalOn, skillFace, specialFace;
    [Authored] Animator animator;
    [Authored] List<SceneObject> skillWaitLevelObjList;

    /// <summary>
    /// Indexed by the state's number, which works because the values run from 0 without gaps. The
    /// names are the animator's triggers, so renaming a state changes the trigger that is fired.
    /// </summary>
    static readonly string[] triggers = Enum.GetNames<StateType>();

    public StateType stateType { get; private set; }

    /// <summary>The finger or the mouse is on it.</summary>
    public bool IsLit => Object.ActiveInHierarchy && button.Get<Animator>() is { } look && (look.Is("Pressed") || look.Is("Hovered"));

    public void Init(BattleIconUIController icons, BattleUISkillButtonInfo info)
    {
        // Nothing attached, or no skill, hides the button and leaves its old texts unchanged.
        if (info is not { skillAttached: true, skill: { } skill })
        {
            OnAnimationStart(StateType.Blank);
            return;
        }
        var data = skill.BaseParam.dtSkillData;
        var type = skill.BaseParam.SkillType;
        skillIconImage.Sprite = icons.GetIcon(SkillSigns.Icon(skill.BaseParam));
        nameText.SetTextLabel(data?.dtSkillName);
        reachText.SetTextLabel(SkillSigns.Reach(data));
        skillFace.Active = type == SkillType.SKILL_TYPE_NORMAL;
        specialFace.Active = type == SkillType.SKILL_TYPE_SPECIAL;
        costBase.Active = skill.StockMax > 0;
        skillCost.Write($"{skill.Stock}/{skill.StockMax}");
        UpdateSkillWait(info.skillWait);
        cooldownBase.Active = skill.CoolTurn > 0;
        cooldownBox.SetIntegerText(skill.CoolTurn);
        // Must be read before OnAnimationStart overwrites stateType: a skill that was disabled and
        // is usable again gets Rebirth, any other usable one Normal.
        var usable = stateType == StateType.Disable ? StateType.Rebirth : StateType.Normal;
        OnAnimationStart(info.canUseSkill ? usable : StateType.Disable);
    }

    public void SetStatueThumnail(string? statueId)
    {
        assistImage.Active = !string.IsNullOrEmpty(statueId);
        if (assistImage.Active)
            Thumbnails.ShowStatue(assistImage, statueId);
    }

    public void OnAnimationStart(StateType state)
    {
        stateType = state;
        // Blank has no animation; the object is just switched off.
        Object.Active = state != StateType.Blank;
        if (state == StateType.Blank)
            return;
        animator.SetTrigger(triggers[(int)state]);
        button.Interactable(state is StateType.Normal or StateType.Rebirth or StateType.On or StateType.Out);
    }

    /// <summary>What it costs of the action gauge, as one of five marks.</summary>
    public static int WaitLevel(int skillWait) => skillWait switch { 0 => 0, > 0 and < 50 => 1, > 50 and < 100 => 3, 100 => 4, _ => 2 };

    void UpdateSkillWait(int skillWait)
    {
        // Lights as many marks as the level says: a wait of 70 gives level 3 and lights marks 0 to
        // 2, exactly 50 gives two, and 0 none.
        for (int i = 0; i < skillWaitLevelObjList.Count; i++)
            skillWaitLevelObjList[i].Active = i < WaitLevel(skillWait);
    }

    public void SetReversal(bool enable) => reversalOn.Active = enable;
}
