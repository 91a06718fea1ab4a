/*
 * Draws the growth tree's squares, the lines between them, the price of a chosen way and the
 * statue with its possible gains. Price and statue panel take their numbers from the sums in
 * TreeChoice: TreeCost spreads the materials over its rows and treats gold apart, while
 * TreeStatuePanel hands each effect's sum to the row it belongs to. None of these parts remembers
 * the choice or the purse, so Show has to be called again after either changes.
 */
using System.Numerics;

namespace Qov;

/// <summary>A square on the board.</summary>
public partial class TreeTipsGroupController : Component
{
    /// <summary>
    /// Indexed by the value of TipsTrigger, so the order here must follow that enum.
    /// </summary>
    static readonly string[] tipsTriggers = ["Active", "Off", "Got", "Select", "SelectLock", "LockActive", "LockOff", "Mastery", "UnLock"];

    [Authored] Animator tipAnimator;
    [Authored] BaseImgButtonCallbackEvent tipButton;
    [Authored] Image placeholderTipIcon;
    [Authored] BaseTextBox tipTitle;

    public void Setup(SquareInfo square, Sprite? icon, Action callEvent)
    {
        placeholderTipIcon.Sprite = icon;
        tipTitle.SetText(TreeEffects.NameOf(square));
        this.On(tipButton, callEvent);
    }

    public void SetAnimationTrigger(TipsTrigger trigger) => tipAnimator.SetTrigger(tipsTriggers[(int)trigger]);
}

/// <summary>The line from a square to the one before it.</summary>
public partial class TreeRoute : Component
{
    /// <summary>
    /// Indexed by the value of RootTrigger, as with the squares' triggers.
    /// </summary>
    static readonly string[] rootTriggers = ["Active", "Off", "Select", "On", "OnWait", "OnActive"];

    [Authored] Animator animator;

    /// <summary>
    /// Puts the line midway, makes it as wide as the distance and turns it along the way: from (0,
    /// 0) to (30, 40) it lies at (15, 20), 50 wide, at about 53 degrees. Both places must be in the
    /// coordinates of the line's parent.
    /// </summary>
    public void Lead(Vector3 from, Vector3 to)
    {
        var way = to - from;
        Object.LocalPosition = (from + to) / 2;
        Object.NeedArea().SizeDelta = Object.NeedArea().SizeDelta with { X = way.Length() };
        Object.LocalAngles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
    }

    public void Show(RootTrigger trigger) => animator.SetTrigger(rootTriggers[(int)trigger]);
}

/// <summary>What a way costs, and whether the player has it.</summary>
[Authored]
public partial class TreeCost
{
    static readonly Color enough = Color.Parse("#FFF6DC"), tooLittle = Color.Parse("#FF9A8A");

    public List<TreeMaterialIconGroupController> materials;
    public SceneObject gold;
    public BaseTextBox goldNeed, goldHave;

    /// <summary>What is short comes first.</summary>
    public void Show(TreeChoice choice, GrowthTree tree)
    {
        // False sorts before true, which brings what is lacking to the front; within each half the
        // order of the way is kept. If there are more needs than rows, the last ones aren't drawn.
        var needs = choice.SquareOpenItemList.Where(static need => need.itemId != GrowthTree.golditemId)
            .OrderBy(need => tree.GetItemCount(need.itemId) >= need.count).ToList();
        // Rows beyond the needs get null and hide themselves.
        for (int i = 0; i < materials.Count; i++)
            materials[i].Show(needs.ElementAtOrDefault(i), tree);
        // One entry at most, since TreeChoice adds up equal items.
        var price = choice.SquareOpenItemList.Find(static need => need.itemId == GrowthTree.golditemId);
        gold.Active = price is not null;
        long have = tree.GetItemCount(GrowthTree.golditemId);
        goldNeed.SetLongText(price?.count ?? 0);
        goldHave.SetLongText(have);
        // A comparison with null is false, so a way without gold sets tooLittle; the gold group is
        // inactive by then.
        UIUtil.SetTextColor(goldNeed, have >= price?.count ? enough : tooLittle);
    }
}

/// <summary>A material, with how many are needed and held.</summary>
public partial class TreeMaterialIconGroupController : Component
{
    static readonly Color enough = Color.Parse("#8FE3B0"), tooLittle = Color.Parse("#FF9A8A");

    [Authored] SceneObject icon;
    [Authored] BaseTextBox useValue, haveValue, itemName;

    public void Show(openMaterialInfo? need, GrowthTree tree)
    {
        // An unused row is only hidden and keeps its old texts until another need fills it.
        Object.Active = need is not null;
        if (need is null)
            return;
        CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, icon, ResourceConst.GetItemThumnailAssetName(need.itemId));
        itemName.SetTextLabel(need.name);
        useValue.SetIntegerText(need.count);
        long have = tree.GetItemCount(need.itemId);
        haveValue.SetLongText(have);
        // Here the number held takes the colour, while TreeCost colours the price.
        UIUtil.SetTextColor(haveValue, have >= need.count ? enough : tooLittle);
    }
}

/// <summary>What the statue is, and by how much the chosen squares would make it more.</summary>
public partial class TreeStatuePanel : Component
{
    [Authored] StatueNamePartUI nameGroup;
    [Authored] SceneObject statueThumImage;
    [Authored] BaseTextBox currentLv, maxLv, nextLvExp;
    [Authored] BaseImgScript expBarImage;
    [Authored] StatusValue hp, atk, def, mindCapacity;
    [Authored] SkillAbiStatusParts leaderAbility, skill1, skill2, spSkill1, spSkill2, assistSkill;

    public void Show(StatueInfo statue, TreeChoice? choice)
    {
        nameGroup.Setup(statue);
        Thumbnails.ShowStatue(statueThumImage, statue.statueId);
        currentLv.SetIntegerText(statue.level);
        maxLv.SetIntegerText(statue.maxLevel);
        ExpPartUI.SetupExpStatus(expBarImage, nextLvExp, null, statue);
        hp.Show(statue.hp, Added(3));
        atk.Show(statue.atk, Added(1));
        def.Show(statue.def, Added(2));
        if (statue.assistAttr == AssistAttribute.OnlyAssist)
            mindCapacity.Reset();
        else
            mindCapacity.Show(statue.mindCapacity, Added(10));
        // Statues for turn battles keep their leader ability, skills and assist skill in separate
        // dt members; the choice made here holds for all the rows.
        bool isTurns = statue.useStageType == UseStageType.DtBattle;
        var leader = isTurns ? statue.dtLeaderAbilityInfo : statue.leaderAbilityInfo;
        var skills = isTurns ? statue.dtSkillList : statue.skillList;
        leaderAbility.Show(leader is { IsValid: true } ? leader.AbilityName : null, leader?.abilityLevel ?? 0, Added(11));
        (SkillAbiStatusParts Row, int Effect)[] rows = [(skill1, 4), (skill2, 8), (spSkill1, 5), (spSkill2, 9)];
        // The order of rows must match that of the skill list: skill1 is entry 1 and spSkill2 is
        // entry 4.
        for (int i = 0; i < rows.Length; i++)
        {
            int place = i + 1; // the first is the plain attack
            var skill = skills.ElementAtOrDefault(place) ?? statue.dtSkillList.ElementAtOrDefault(place); // some are for turns alone
            Show(rows[i].Row, skill, rows[i].Effect);
        }
        Show(assistSkill, isTurns ? statue.dtAssistSkillInfo : statue.assistSkillInfo, 13);

        // A missing or invalid skill passes a null name, which hides its row.
        void Show(SkillAbiStatusParts row, SkillInfo? skill, int effect) =>
            row.Show(skill is { IsValid: true } ? skill.Name : null, skill?.skillLevel ?? 0, Added(effect));

        // Gives 0 without a choice and for effects the way doesn't bring, so the panel also works
        // before a square is chosen.
        int Added(int effectId) => choice?.EffectOf(effectId) ?? 0;
    }
}

/// <summary>Something that a statue can, with its level and the next one.</summary>
[Authored]
public partial class SkillAbiStatusParts
{
    const int Highest = 10;

    public SceneObject rootObject;
    public BaseTextBox title, currentLevel, nextLevel;

    /// <param name="name">A text label; without one the row isn't there.</param>
    /// <param name="level">0 for what it has still to learn.</param>
    /// <param name="added">Levels more, if the way is opened.</param>
    public void Show(string? name, int level, int added)
    {
        rootObject.Active = name is not null;
        if (level > 0)
            title.SetTextLabel(name);
        else
            title.SetText("-");
        currentLevel.SetText(LevelOf(level));
        // A skill still to be learnt shows no next level, even if the way brings it: level 0 with
        // 1 added leaves this hidden.
        nextLevel.Object.Active = added > 0 && level is > 0 and < Highest;
        nextLevel.SetText(LevelOf(level + added));
    }

    /// <summary>
    /// Everything from Highest up reads as the maximum, so a sum that goes past it needs no
    /// cutting: level 9 with 2 added gives the Tree_Max text.
    /// </summary>
    static string LevelOf(int level) => level switch
    {
        0 => "-",
        >= Highest => TextManager.Instance.GetString("Tree_Max"),
        _ => level.ToString(System.Globalization.CultureInfo.InvariantCulture),
    };
}
