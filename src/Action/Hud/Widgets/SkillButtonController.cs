using System.Globalization;
using GwSystem.GwUI;

namespace Qov;

/// <summary>A skill on the screen: it empties while the skill rests, counts what is left of that, and flashes when it is ready.</summary>
public partial class SkillButtonController : Component
{
    public enum StateType { Blank, Lock, Normal, Disable, Rebirth, On, Out }

    /// <summary>The animator's triggers.</summary>
    static readonly string[] triggers = Enum.GetNames<StateType>();

    [Authored] public ButtonTouchEvent button;
    [Authored] Animator animator;
    [Authored] Image coolTimeChargeImage;
    [Authored] public Image? skillIconImage;
    [Authored] BaseTextBox? coolTimeText;
    [Authored] SceneObject? skillCostBase;
    [Authored] BaseTextBox? skillCost;

    bool isLocked;
    int shownSeconds = -1, shownCost = -1;

    public StateType stateType { get; private set; }

    /// <summary>With somebody else's skill; none of an empty record.</summary>
    public void Init(SkillParam skill, SkillSlotType slot, BattleIconUIController icons)
    {
        bool isEmpty = skill.skillId == GameConst.InvalidSkillId;
        skillIconImage?.Sprite = icons.GetIcon(isEmpty ? "lock" : IconOf(skill, slot));
        Begin(isEmpty ? BlankOf(slot) : StateType.Normal);
        skillCostBase?.Active = skill.usableCount.max > 0;
    }

    /// <summary>For somebody who may be called in.</summary>
    public void Init(bool isValid) => Begin(isValid ? StateType.Normal : StateType.Blank);

    void Begin(StateType state)
    {
        isLocked = false;
        OnAnimationStart(state);
        isLocked = state is StateType.Blank or StateType.Lock;
        UpdateCharge(1, 1);
    }

    /// <summary>Not everybody has a mind that teaches him a skill, so its place may be empty; the others can still be learnt.</summary>
    static StateType BlankOf(SkillSlotType slot) =>
        slot is SkillSlotType.MindSkill or SkillSlotType.MindSpecial ? StateType.Blank : StateType.Lock;

    public static string IconOf(SkillParam skill, SkillSlotType slot)
    {
        if (skill.powerRate < 0 || skill.GetParameter(SkillParamIndex.RecoverPercent) > 0)
            return "heal";
        if (skill.powerRate == 0)
            return "aid";
        return slot switch
        {
            SkillSlotType.Skill1 => "sweep",
            SkillSlotType.Skill2 => "smash",
            _ => EnumUtil.IsSpecialSkill(slot) ? "strikes" : "strike",
        };
    }

    /// <summary>A locked one keeps its look.</summary>
    public void OnAnimationStart(StateType state)
    {
        if (isLocked)
            return;
        stateType = state;
        animator.SetTrigger(triggers[(int)state]);
    }

    public void OnDownAnimationStart() => OnAnimationStart(StateType.On);

    /// <summary>For a skill that needs no rest.</summary>
    public void UpdateUse(bool canUse)
    {
        if (canUse == (stateType == StateType.Disable))
            OnAnimationStart(canUse ? StateType.Normal : StateType.Disable);
    }

    /// <param name="current">Seconds since it was used, up to the most: then it is ready.</param>
    public void UpdateCoolTime(float current, float max, bool canUse)
    {
        UpdateCharge(current, max);
        if (isLocked)
            return;
        bool isReady = current >= max && canUse;
        var next = stateType switch
        {
            _ when !isReady => StateType.Disable,
            StateType.Normal or StateType.Rebirth => stateType,
            _ => StateType.Rebirth,
        };
        if (next != stateType)
            OnAnimationStart(next);
    }

    void UpdateCharge(float current, float max)
    {
        coolTimeChargeImage.FillAmount = max > 0 ? (max - current) / max : 0;
        int seconds = (int)MathF.Ceiling(max - current);
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        coolTimeText?.SetText(seconds > 0 ? seconds.ToString(CultureInfo.InvariantCulture) : "");
    }

    public void UpdateCost(int count)
    {
        if (count != shownCost)
            skillCost?.SetIntegerText(count);
        shownCost = count;
    }
}
