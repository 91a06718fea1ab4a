/*
 * Lays out what an evolution demands of one statue: level, convergence, tree, gold and materials,
 * each next to what is there. UpdateUI takes the statue, keeps it for the two buttons, and hands
 * the single figures to NeedValueUIController and the materials to MaterialIconController, which
 * share its two colours. Gold and owned items are read afresh from EvolutionSceneController at
 * each update, so nothing here follows a later change until UpdateUI runs again. The buttons leave
 * for growth or for the tree with the statue that was shown last.
 */
namespace Qov;

/// <summary>What an evolution takes, how much of it is there, and ways to the rest.</summary>
public partial class EvolutionConditionUIController : Component
{
    public static readonly Color enoughColor = Color.Parse("#8FE3B0"), notEnoughColor = Color.Parse("#FF9A8A");

    [Authored] NeedValueUIController needLevelUI, needConvergenceUI, needTreeUI;
    [Authored] List<MaterialIconController> materialList;
    [Authored] BaseTextBox haveGoldValueText, needGoldValueText;

    /// <summary>How much of it is awake, and how much more than it takes, if it isn't just as much.</summary>
    [Authored] BaseTextBox? boostValueText, boostAffterText;
    [Authored] SceneObject? boostAffterObj;

    /// <summary>Whose they are.</summary>
    [Authored] List<SceneObject>? boostCharaImgList;

    /// <summary>Ways to what is missing; none where nothing is.</summary>
    [Authored] BaseImgButtonCallbackEvent? toStatueBuildButton, toGrowthTreeButton;

    /// <summary>
    /// Never null: without a statue an empty one takes its place, so the figures can still be
    /// filled in, and UpdateUI locks both buttons.
    /// </summary>
    StatueInfo targetStatueInfo = new();

    protected override void OnCreate()
    {
        this.On(toStatueBuildButton, () =>
        {
            // Clear comes first because it sets targetStatueInfo to null and drops chosen
            // materials; after the assignments it would wipe out the statue. It leaves buildType
            // alone, hence the next line.
            BuildSceneManager.Instance.Clear();
            BuildSceneManager.Instance.buildType = BuildSceneManager.BuildType.Statue;
            BuildSceneManager.Instance.targetStatueInfo = targetStatueInfo;
            LoadingManager.Instance.StartLoad(ScneType.StatueBuildHome, LoadUIController.LoadType.Normal2);
        });
        this.On(toGrowthTreeButton, () =>
        {
            // Only the unique id goes along here, whereas growth above is given the whole statue.
            FormationSceneManager.Instance.selectTreeStatueUID = targetStatueInfo.statueuId;
            LoadingManager.Instance.StartLoad(ScneType.GrowthTreeBoard, LoadUIController.LoadType.Normal2);
        });
    }

    public void UpdateUI(StatueInfo? statue)
    {
        targetStatueInfo = statue ?? new();
        toStatueBuildButton?.Interactable(statue is not null);
        toGrowthTreeButton?.Interactable(statue is not null);
        needLevelUI.UpdateUI(targetStatueInfo.level, targetStatueInfo.evolutionLevel);
        needConvergenceUI.UpdateUI(targetStatueInfo.convergence, targetStatueInfo.evolutionConvergence);
        // Can be negative: a convergence of 2 where 3 are needed gives -1, which is shown too.
        // Only exactly 0 hides boostAffterObj.
        int surplus = targetStatueInfo.convergence - targetStatueInfo.evolutionConvergence;
        boostValueText?.SetIntegerText(targetStatueInfo.convergence);
        boostAffterText?.SetIntegerText(surplus);
        boostAffterObj?.Active = surplus != 0;
        foreach (var place in boostCharaImgList ?? [])
            Thumbnails.ShowStatue(place, targetStatueInfo.statueId);
        // The tree is a yes or no, so it is counted as 1 of 1 or 0 of 1, which reads as 100 or 0
        // percent.
        needTreeUI.UpdateUI(targetStatueInfo.openEvolutionTreeFlg == OpenEvolutionTreeFlag.Enable ? 1 : 0, 1);
        long gold = EvolutionSceneController.Player.vm;
        haveGoldValueText.SetLongText(gold);
        needGoldValueText.SetIntegerText(targetStatueInfo.evolutionUseGold);
        UIUtil.SetTextColor(haveGoldValueText, gold >= targetStatueInfo.evolutionUseGold ? enoughColor : notEnoughColor);
        // Runs over the slots, not the needs: a slot past the end of the item list gets null and
        // hides itself.
        for (int i = 0; i < materialList.Count; i++)
            materialList[i].UpdateUI(targetStatueInfo.evolutionUseItemList.ElementAtOrDefault(i));
    }
}

/// <summary>How far something is: numbers, a bar, and a mark when it is enough.</summary>
public partial class NeedValueUIController : Component
{
    [Authored] BaseTextBox numeratorValueText, denominatorValueText, percentageValueText;
    [Authored] SceneObject checkMarkObject;
    [Authored] BaseImgScript progressBarImage;

    public void UpdateUI(int have, int need)
    {
        numeratorValueText.SetIntegerText(have);
        denominatorValueText.SetIntegerText(need);
        // 100L makes the product a long, so a large value can't overflow before the division. The
        // fraction is cut off, 2 of 3 giving 66, and a surplus isn't capped, 5 of 4 giving 125. A
        // need of 0 would divide by zero, so it shows 0, though it still counts as enough below.
        percentageValueText.SetIntegerText(need == 0 ? 0 : (int)(have * 100L / need));
        bool isEnough = have >= need;
        var color = isEnough ? EvolutionConditionUIController.enoughColor : EvolutionConditionUIController.notEnoughColor;
        UIUtil.SetTextColor(numeratorValueText, color);
        UIUtil.SetTextColor(percentageValueText, color);
        checkMarkObject.Active = isEnough;
        // Unlike the percentage, the bar is capped: 5 of 4, or a need of 0, is passed on as 1 of
        // 1.
        progressBarImage.SettingUpdate(isEnough ? 1 : have, isEnough ? 1 : need);
    }
}

/// <summary>A thing that is needed, and how many there are. Says what it is when it is touched.</summary>
public partial class MaterialIconController : Component, IPointerClick
{
    [Authored] BaseImgScript iconImage;
    [Authored] BaseTextBox haveValueText, useValueText;

    /// <summary>Stands there until the thing's own picture has come, and for one that has none.</summary>
    [Authored] Sprite secretItemSprite;

    /// <summary>
    /// Kept from the last need for OnPointerClick, which builds its text keys from it.
    /// </summary>
    int itemId;

    /// <summary>
    /// The id is padded to four digits, so item 7 asks for ITEM_0007_NAME and ITEM_0007_DETAIL.
    /// </summary>
    public void OnPointerClick(PointerEvent e) =>
        ThingTipController.Tell(iconImage.Object, ($"ITEM_{itemId:0000}_NAME", $"ITEM_{itemId:0000}_DETAIL", ""));

    public void UpdateUI(ItemInfo? need)
    {
        // A slot without a need is switched off and left as it was; its old id and picture stay
        // until the next need overwrites them.
        Object.Active = need is not null;
        if (need is null)
            return;
        itemId = need.itemId;
        // An item that isn't in the player's list counts as 0.
        int have = EvolutionSceneController.Items.Find(item => item.itemId == need.itemId)?.count ?? 0;
        // Set before the load is asked for, or a slot used again would show the previous item's
        // picture in the meantime.
        iconImage.SetImageSprite(secretItemSprite);
        CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, iconImage.Object,
            ResourceConst.GetItemThumnailAssetName(need.itemId));
        haveValueText.SetIntegerText(have);
        useValueText.SetIntegerText(need.count);
        UIUtil.SetTextColor(haveValueText, have >= need.count
            ? EvolutionConditionUIController.enoughColor : EvolutionConditionUIController.notEnoughColor);
    }
}
