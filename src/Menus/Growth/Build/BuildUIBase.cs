using System.Collections;
using System.Globalization;
using static Qov.BuildSceneManager;

namespace Qov;

/// <summary>
/// The workshop: what somebody is to grow on is laid out, and all that comes of it shows at once. Minds and things lie in two drawers;
/// opening one puts back what was taken from the other.
/// </summary>
public abstract partial class BuildUIBase : Component
{
    /// <summary>The two drawers, what is laid out from them, and what that costs.</summary>
    [Authored]
    public partial class Workbench : MaterialPart
    {
        public BaseScrollRectController itemList;
        public SceneObject useMindGroup, useItemGroup, noItemText;
        public BaseImgButtonCallbackEvent useMindButton, useItemButton, buildStartButton, resetButton, selectMaterialButton;
        public Animator useMindButtonAnimator, useItemButtonAnimator;
        public BuildItemDetailsUIController itemDetails;

        /// <summary>Somebody might miss one of the minds; or what even one of them would cost.</summary>
        public BaseTextBox alertText;
    }

    [Authored] Workbench bench;
    [Authored] LevelPart levels;
    [Authored] BaseTextBox expNeedNextText, expAddText;

    readonly Thumbnails thumbnails = new();

    protected static BuildSceneManager Manager => BuildSceneManager.Instance;

    // What a statue and a mind have of their own

    protected abstract BuildType Kind { get; }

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
        this.On(bench.selectMaterialButton, ChooseOnTheWholeScreen);
        this.On(bench.buildStartButton, Build);
        bench.itemList.loadThumnail = (row, index) =>
            row.Get<BuildItemGroupController>()?.SetItem(Manager.expItemList[index], bench.itemDetails, UpdateThumnailUI);
        Manager.ChooseAgain(Manager.LastItems);
        ShowMaterials();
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

    /// <summary>All that has a use here, embers before tools; what is chosen stays so.</summary>
    void ShowMaterials()
    {
        Manager.expItemList = [.. Manager.expItemList.Where(Manager.CanUse).OrderByDescending(static item => item.stack)];
        bench.itemList.Init(Manager.expItemList.Count);
        bench.noItemText.Active = Manager.expItemList.Count == 0;
        bench.Open(UpdateThumnailUI);
    }

    IEnumerator ChooseOnTheWholeScreen()
    {
        LoadingManager.Instance.StartAddSceneLoad(UseMindSelectUIController.SceneName, LoadUIController.LoadType.Blank);
        yield return Wait.ForPlayer(static () => !LoadingManager.Instance.IsLoading
            && GameSceneManager.Instance.IsSceneDeleted(UseMindSelectUIController.SceneName));
        bench.Open(UpdateThumnailUI);
        UpdateThumnailUI();
    }

    /// <summary>What is laid out has changed: level, values, price, and what else can be taken.</summary>
    void UpdateThumnailUI()
    {
        int exp = Manager.GetSelectedMaterialExp();
        var preview = Manager.Preview(exp);
        levels.Show(preview);
        expNeedNextText.SetText(preview.Way.RestText);
        expAddText.SetText(GetSabunString(exp, 0));
        ShowValues(preview.Way.Level);

        bench.Refresh();
        Warn();
        bool isChosen = Manager.buildMaterialMode != BuildMaterialMode.None;
        bench.buildStartButton.Interactable(isChosen && Manager.CalcTotalNeedCoin() <= Gold);
        bench.resetButton.Interactable(isChosen);
        bench.itemList.RePaint();
    }

    void Warn()
    {
        long price = bench.useMindGroup.Active && Manager.buildMaterialMode == BuildMaterialMode.None ? Manager.LeastMindPrice : 0;
        bool isTooDear = price > Gold;
        bench.alertText.Object.Active = isTooDear || Manager.IsRareMindChosen;
        bench.alertText.SetText(isTooDear ? TextManager.Instance.GetStringFormat("Growth_TooDear", price)
            : TextManager.Instance.GetString("Growth_Rare"));
    }

    /// <summary>More of a statue is awake than before: that has a film of its own.</summary>
    static bool HasAwakened()
    {
        if (!Manager.IsStatue || Manager is not { beforeStatueInfo: { } before, targetStatueInfo: { } after }
            || after.convergence <= before.convergence)
            return false;
        Manager.SetAwakening(AwakeBeforeScene.Build, new Awakening(before, after));
        return true;
    }

    IEnumerator Build()
    {
        var result = new ResponseResult();
        Manager.Remember();
        yield return StartApiReqest(result);
        Analytics.SetTag("Gold", Gold.ToString(CultureInfo.InvariantCulture));
        if (result.status == ResponseParameterCode.Status.E_COMPOSE_UNMATCH_COST)
        {
            LoadingManager.Instance.JumpLoad(ScneType.Mypage); // prices have changed since the player came: he begins anew
            yield break;
        }
        if (result.result != ResponseResult.Result.OK)
        {
            yield return DataBase.SetupMindList(); // the server may know better what there is
            yield return Manager.SetupExpItemList();
            Manager.KeepWhatIsThere();
            ShowMaterials();
            UpdateThumnailUI();
            yield break;
        }
        Manager.ClearMaterials();
        LoadingManager.Instance.StartLoad(HasAwakened() ? ScneType.AwakeMovie : ScneType.BuildMovie, LoadUIController.LoadType.Blank);
    }
}
