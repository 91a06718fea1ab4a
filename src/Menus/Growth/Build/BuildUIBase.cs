using System.Collections;
using static Qov.BuildSceneManager;

namespace Qov;

/// <summary>
/// The workshop: what somebody is to grow on is laid out, and all that comes of it shows at once. Minds and things lie in two drawers;
/// opening one puts back what was taken from the other.
/// </summary>
public abstract partial class BuildUIBase : Component
{
    static readonly Color plain = Color.Parse("#FFF6DC"), tooMuch = Color.Parse("#FF8A7A");

    /// <summary>The two drawers, what is laid out from them, and what that costs.</summary>
    [Authored]
    public partial class Workbench
    {
        public MindSelectUI mindSelect;
        public BaseScrollRectController itemList;
        public SceneObject useMindGroup, useItemGroup, noItemText;
        public BaseImgButtonCallbackEvent useMindButton, useItemButton, buildStartButton, resetButton;
        public Animator useMindButtonAnimator, useItemButtonAnimator;
        public BaseTextBox coinUseText;

        /// <summary>Somebody might miss one of the minds.</summary>
        public SceneObject alertText;
    }

    [Authored] Workbench bench;
    [Authored] LevelPart levels;
    [Authored] BaseTextBox expNeedNextText, expAddText;

    readonly Thumbnails thumbnails = new();

    protected static BuildSceneManager Manager => BuildSceneManager.Instance;

    // What a statue and a mind have of their own

    protected abstract BuildType Kind { get; }

    /// <summary>Its level, its highest one, and where it would get.</summary>
    protected abstract (int Level, int MaxLevel, ExpPartUI.Way Way) Preview(int addedExp);

    protected abstract void ShowValues(int newLevel);

    /// <summary>Asks for the growth and takes in what it has brought; nothing if it was refused.</summary>
    protected abstract IEnumerator StartApiReqest(ResponseResult result);

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed()
    {
        DataBase.StartCoruetinSaveAllSortParameter();
        bench.mindSelect.Destroy();
        thumbnails.Release();
    }

    IEnumerator Load()
    {
        Manager.buildType = Kind;
        yield return thumbnails.Prepare(100);
        yield return DataBase.SetupMindList();
        yield return Manager.SetupExpItemList();
        BuildSceneController.Current?.ShowTarget();
        this.On(bench.useMindButton, () => OpenDrawer(isMinds: true));
        this.On(bench.useItemButton, () => OpenDrawer(isMinds: false));
        this.On(bench.resetButton, PutBack);
        this.On(bench.buildStartButton, Build);
        ShowMinds();
        bench.itemList.loadThumnail = (row, index) =>
            row.Get<BuildItemGroupController>()?.SetItem(Manager.expItemList[index], UpdateThumnailUI);
        bench.itemList.Init(Manager.expItemList.Count);
        bench.noItemText.Active = Manager.expItemList.Count == 0;
        Manager.ChooseAgain(Manager.LastItems);
        OpenDrawer(isMinds: Manager.LastWasMinds || Manager.expItemList.Count == 0);
        yield return Wait.While(() => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "a statue");
    }

    void OpenDrawer(bool isMinds)
    {
        bench.useMindGroup.Active = isMinds;
        bench.useItemGroup.Active = !isMinds;
        bench.useMindButtonAnimator.SetTrigger(isMinds ? "On" : "Off");
        bench.useItemButtonAnimator.SetTrigger(isMinds ? "Off" : "On");
        if (isMinds ? Manager.buildMaterialMode == BuildMaterialMode.Item : Manager.buildMaterialMode == BuildMaterialMode.Mind)
            PutBack();
        else
            UpdateThumnailUI();
    }

    void PutBack()
    {
        Manager.ClearMaterials();
        bench.mindSelect.ResetSelectThumbnail();
        UpdateThumnailUI();
    }

    void ShowMinds()
    {
        var setting = DataBase.materialMindSortSetting;
        bench.mindSelect.isCycleSelect = false;
        bench.mindSelect.isSwitchSelectOnOff = bench.mindSelect.isExcessSelectDisable = true;
        bench.mindSelect.maxSelectableNum = BuildSceneManager.MaxMaterials;
        bench.mindSelect.Initialize(DataBase.mindList, SortUIController.SortSceneType.MindDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.MindThumnail, marks =>
        {
            if (bench.mindSelect.GetCommonInfo(marks.commonIndex) is { } mind)
                Manager.MarkMaterial(mind, marks);
        });
        bench.mindSelect.onClickThumnail = (_, index, _, _) =>
        {
            if (bench.mindSelect.GetCommonInfo(index) is { } mind)
                Manager.UpdateMaterialMind(mind);
            UpdateThumnailUI();
        };
        bench.mindSelect.onChangedAnySort = () => setting.Remember(bench.mindSelect);
    }

    /// <summary>What is laid out has changed: level, values, price, and what else can be taken.</summary>
    void UpdateThumnailUI()
    {
        int exp = Manager.GetSelectedMaterialExp();
        var (level, maxLevel, way) = Preview(exp);
        levels.Show(level, way.Level, maxLevel);
        levels.Fill(way);
        expNeedNextText.SetIntegerText(way.Rest);
        expAddText.SetText(GetSabunString(exp, 0));
        ShowValues(way.Level);

        long gold = Manager.CalcTotalNeedCoin();
        bench.coinUseText.SetLongText(gold);
        UIUtil.SetTextColor(bench.coinUseText, gold > Gold ? tooMuch : plain);
        bench.alertText.Active = Manager.IsRareMindChosen;
        bool isChosen = Manager.buildMaterialMode != BuildMaterialMode.None;
        bench.buildStartButton.Interactable(isChosen && gold <= Gold);
        bench.resetButton.Interactable(isChosen);
        bench.mindSelect.UpdateThumbnailAppendMap();
        bench.mindSelect.RePaint(false);
        bench.itemList.RePaint();
    }

    /// <summary>More of a statue is awake than before: that has a film of its own.</summary>
    static bool HasAwakened()
    {
        if (!Manager.IsStatue || Manager is not { beforeStatueInfo: { } before, targetStatueInfo: { } after }
            || after.convergence <= before.convergence)
            return false;
        Manager.SetAwakening(AwakeBeforeScene.Build, [(before, after)]);
        return true;
    }

    IEnumerator Build()
    {
        var result = new ResponseResult();
        Manager.Remember();
        yield return StartApiReqest(result);
        if (result.status == ResponseParameterCode.Status.E_COMPOSE_UNMATCH_COST)
        {
            LoadingManager.Instance.JumpLoad(ScneType.Mypage); // prices have changed since the player came: he begins anew
            yield break;
        }
        if (result.result != ResponseResult.Result.OK)
        {
            yield return DataBase.SetupMindList();
            ShowMinds(); // the server knew better
            PutBack();
            yield break;
        }
        Manager.ClearMaterials();
        LoadingManager.Instance.StartLoad(HasAwakened() ? ScneType.AwakeMovie : ScneType.BuildMovie, LoadUIController.LoadType.Blank);
    }
}
