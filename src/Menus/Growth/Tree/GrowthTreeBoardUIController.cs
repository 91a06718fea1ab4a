/*
 * Loads a statue with its tree and builds the board from them. Fetch asks for both, keeps the
 * statue, has SetupTreeInfo make the tree and then calls Build once for each square; that order
 * matters, because each step reads what the one before has set. Later answers replace the tree but
 * not the objects on the board, so Show is always given the square as the present tree has it.
 * Choosing and opening squares works on the same tree, statue and dictionary.
 */
using System.Collections;
using System.Numerics;

namespace Qov;

/// <summary>
/// A statue's growth tree as a map: squares that are opened one after another, from the middle outwards. A tap shows the way to a square
/// and its whole price; beside the map stands what the statue is and what it would become.
/// </summary>
public partial class GrowthTreeBoardUIController : Component
{
    /// <summary>A square's things on the board.</summary>
    sealed record MassUI(TreeTipsGroupController Tip, TreeRoute? Route);

    [Authored] GrowthTreeScrollRectWrapper growthTreeScrollRectWrapper;

    /// <summary>Between two neighbours.</summary>
    [Authored] Vector2 gridXY = new(170, 150);

    [Authored] TreeTipsGroupController tipTemplate;
    [Authored] TreeRoute routeTemplate;
    [Authored] SceneObject startTemplate, rootSetObj, tipSetObj;

    /// <summary>By <see cref="TreeEffects.IconOf"/>.</summary>
    [Authored] List<Sprite> tipsImages;

    [Authored] BaseTextBox massOpenNum, massOpenMax;
    [Authored] TreeStatuePanel statuePanel;

    /// <summary>Tells where materials come from.</summary>
    [Authored] BaseImgButtonCallbackEvent itemWebViewButton;

    /// <summary>
    /// By square id and filled once, in Fetch. A later tree must still contain these ids, because
    /// ShowAll looks each of them up.
    /// </summary>
    readonly Dictionary<string, MassUI> massUiDictionary = [];
    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// Null until both requests have succeeded; Load takes it as the sign that there is a board to
    /// explain.
    /// </summary>
    GrowthTree? tree;
    StatueInfo? selectStatueInfo;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Focus);
        growthTreeScrollRectWrapper.Tapped += OnTapBeside;
        this.On(itemWebViewButton, static () =>
            WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.GrowthTreeSozaiHelpURL, show: true, null));
        // The windows are wired before loading starts, so they are ready when the first square can
        // be tapped.
        SetupWindows();
        Start(Load());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        yield return this.Open(Fetch());
        if (tree is not null)
            yield return TutorialManager.Instance.CheckAndStartTutorial("HINT_02");
    }

    IEnumerator Fetch()
    {
        yield return thumbnails.Prepare(40);
        var statue = Api.Ask(new StatueInfoRequest { statueuId = Formation.selectTreeStatueUID });
        var squares = Api.Ask(new TreeListRequest { statueuId = Formation.selectTreeStatueUID });
        yield return statue;
        yield return squares;
        // If either request fails, or no statue comes, nothing is built and tree stays null.
        if (!statue.Succeeded || !squares.Succeeded || statue.Param.statueInfo is null)
            yield break;
        selectStatueInfo = statue.Param.statueInfo;
        SetupTreeInfo(squares.Param.treeInfo, squares.Param.itemList);
        foreach (var mass in tree!.massInfoDictionary.Values)
            massUiDictionary.Add(mass.squareInfo.squareId, Build(mass));
        statuePanel.Show(selectStatueInfo, null);
        yield return Wait.While(CommonUIManager.Instance.IsLoading, "the statue's picture");
    }

    void SetupTreeInfo(TreeInfo? info, List<ItemLongInfo> items)
    {
        // Called on loading and again after each opening. A statue that can't evolve gets its
        // evolution branches masked here.
        tree = new(info ?? new(), items, selectStatueInfo!.IsExistEvolutionTarget);
        massOpenNum.SetIntegerText(tree.OpenCount);
        massOpenMax.SetIntegerText(tree.Count);
        // Gold once all squares are open, otherwise white; an empty tree, 0 of 0, counts as
        // complete.
        var color = tree.OpenCount == tree.Count ? Color.Parse("#F6D77A") : Color.White;
        UIUtil.SetTextColor(massOpenNum, color);
        UIUtil.SetTextColor(massOpenMax, color);
    }

    /// <summary>
    /// With the default grid, a square at 2, -1 stands at 340, -150.
    /// </summary>
    Vector3 PlaceOf(SquareInfo square) => new(gridXY.X * square.posX, gridXY.Y * square.posY, 0);

    MassUI Build(GrowthTree.MassInfo mass)
    {
        var square = mass.squareInfo;
        if (GrowthTree.IsStart(square))
        {
            var start = startTemplate.Copy(tipSetObj);
            start.LocalPosition = PlaceOf(square);
            start.Active = true;
            // The start is only a picture: it takes no taps and has neither tip nor line, which is
            // why Show tests both for null.
            return new(null!, null);
        }
        var tip = tipTemplate.Object.Copy(tipSetObj).Get<TreeTipsGroupController>()!;
        tip.Object.LocalPosition = PlaceOf(square);
        tip.Object.Name = square.squareId;
        // Masked squares are built but switched off, so they keep their entry in the dictionary
        // and ShowAll can treat them like the others.
        tip.Object.Active = !mass.isMask;
        // An icon number outside the list gives no picture instead of an error. The tap passes
        // only the id, so the choice is made from the tree of that moment and not from the square
        // seen here.
        tip.Setup(square, tipsImages.ElementAtOrDefault(TreeEffects.IconOf(square)), () => massClickEvent(square.squareId));
        TreeRoute? route = null;
        // A line needs both ends: a square whose parent isn't in the tree gets none. The start
        // counts as a parent, so the first squares are joined to it.
        if (tree!.GetSquareInfo(square.beforeSquareId) is { } parent)
        {
            route = routeTemplate.Object.Copy(rootSetObj).Get<TreeRoute>()!;
            route.Object.Active = !mass.isMask;
            route.Lead(PlaceOf(square), PlaceOf(parent));
        }
        var ui = new MassUI(tip, route);
        // Already needs the tree, to ask about the parent and the price.
        Show(square, ui);
        return ui;
    }

    void Show(SquareInfo square, MassUI ui)
    {
        ui.Tip?.SetAnimationTrigger(tree!.TipOf(square));
        ui.Route?.Show(tree!.RouteOf(square));
    }

    /// <summary>
    /// Sets each square and line back to what the present tree says, which wipes out the marks of a
    /// choice or an animation.
    /// </summary>
    void ShowAll()
    {
        foreach (var (id, ui) in massUiDictionary)
            Show(tree!.GetSquareInfo(id)!, ui);
    }
}
