/*
 * Lists the terms of the glossary table and shows the chosen one with its title, reading, text and
 * picture. StartLoad sets the callbacks of the list, fills it, waits for the pool of pictures and
 * then opens the first term in the same way as a tap does. What is chosen is kept in currentId,
 * which the rows read whenever they are painted.
 */
using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The museum's words and what they mean.</summary>
public partial class GlossaryUIController : Component
{
    [Authored] BaseScrollRectController scrollRectEntry;

    /// <summary>With a picture or without.</summary>
    [Authored(Plays = "On Off")] Animator detailViewBase;
    [Authored] BaseImgScript detailImage;
    [Authored] BaseTextBox detailTitleText, detailTitleYomiText, detailInstText;

    List<YogoTable.Param> yogoList = [];
    string currentId = "";

    protected override void OnFirstFrame() => this.Open(StartLoad());

    protected override void OnDestroyed() => CommonUIManager.Instance.DestroyPool(ImagePoolType.Pofudarin, forceDestroy: false);

    /// <summary>
    /// Without the table the list is empty, and StartLoad then leaves the page as it is.
    /// </summary>
    static List<YogoTable.Param> GetYogoList() =>
        MasterTables.Find<YogoTable>(ResourceConst.YogoTableAssetPath)?.paramList ?? [];

    IEnumerator StartLoad()
    {
        yogoList = GetYogoList();
        if (yogoList.Count > 0)
        {
            scrollRectEntry.loadThumnail = (row, index) =>
                row.Get<GlossaryEntryController>()?.Show(yogoList[index].yogo_Title, yogoList[index].yogo_Id == currentId);
            scrollRectEntry.onClickThumnail = (_, index) => OnClickEntryButton(yogoList[index]);
            scrollRectEntry.Init(yogoList.Count);
            // Opening a term may load a picture into this pool, so it has to be ready before the
            // first one is opened.
            yield return CommonUIManager.Instance.InitPool(ImagePoolType.Pofudarin, 1);
            OnClickEntryButton(yogoList[0]);
        }
    }

    void OnClickEntryButton(YogoTable.Param term)
    {
        if (term.yogo_Id == currentId)
            return;
        currentId = term.yogo_Id;
        // Comes after currentId is set, because the rows compare themselves with it to find out
        // which is lit.
        scrollRectEntry.RePaint();
        bool hasPicture = term.yogo_Picture != "";
        detailViewBase.ResetTriggers();
        detailViewBase.SetTrigger(hasPicture ? "On" : "Off");
        detailTitleText.SetTextLabel(term.yogo_Title);
        string reading = TextManager.Instance.GetString(term.yogo_Yomi);
        // A term without a reading has a placeholder text instead, so the text is looked up first
        // and then compared.
        detailTitleYomiText.SetText(reading == ResourceConst.YogoTitleYomiEmptyString ? "" : reading);
        detailInstText.SetTextLabel(term.yogo_Text);
        // Taken away in any case, or a term without a picture would keep that of the one before.
        detailImage.RemoveSprite();
        if (hasPicture)
            CommonUIManager.Instance.LoadResource(ImagePoolType.Pofudarin, detailImage.Object, term.yogo_Picture + ".bytes");
    }
}

/// <summary>A line in the list of a book.</summary>
public partial class GlossaryEntryController : Component
{
    [Authored] BaseTextBox titleText;
    [Authored(Plays = "Active NotActive")] Animator animator;

    /// <param name="title">A text label.</param>
    public void Show(string title, bool isChosen)
    {
        titleText.SetTextLabel(title);
        // A row is shown again at each repaint, so a trigger left over from last time must not
        // compete with the new one.
        animator.ResetTriggers();
        animator.SetTrigger(isChosen ? "Active" : "NotActive");
    }
}
