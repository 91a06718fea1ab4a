/*
 * Lists the stories that the player may read again, and plays the chosen one. Load asks the server
 * which stages are cleared, filters the table by that, and goes back to the story chosen last.
 * That choice is static, so it outlives this component when a story replaces the scene. Choose
 * updates the page, and Read starts whatever is chosen.
 */
using System.Collections;

namespace Qov;

/// <summary>The book of stories: whatever the player has heard, or skipped, he reads again here.</summary>
public partial class StoryBookUIController : Component
{
    const string Scene = "StoryBookUI";

    /// <summary>Where he has come to in the book.</summary>
    static string chosen = "";

    [Authored] BaseScrollRectController storyScroll;
    [Authored] BaseTextBox titleText, aboutText;
    [Authored] BaseImgButtonCallbackEvent readButton;
    [Authored] List<SceneObject> pictureList;

    List<StoryBookTable.Param> stories = [];

    protected override void OnFirstFrame()
    {
        this.On(readButton, Read);
        this.Open(Load());
    }

    IEnumerator Load()
    {
        var reply = Api.Ask(new VorlanListRequest { category = (int)VorlanCategoryType.VORLAN_TYPE_STORY_01 });
        yield return reply;
        // If the request fails no stage counts as cleared, which leaves only the stories that
        // don't depend on one.
        var cleared = (reply.Succeeded ? reply.Param.chapterList : []).SelectMany(static chapter => chapter.stageList)
            .Where(static stage => stage.clearFlg != 0).Select(static stage => stage.stageId).ToHashSet();
        stories = [.. StoryBookTable.All.Where(story => story.IsKnown(cleared))];
        storyScroll.loadThumnail = (row, index) =>
            row.Get<GlossaryEntryController>()?.Show(stories[index].Title, stories[index].story == chosen);
        storyScroll.onClickThumnail = (_, index) => Choose(stories[index]);
        storyScroll.Init(stories.Count);
        // FindIndex gives -1 if the story isn't in the list, and Max turns that into the first
        // row.
        int last = Math.Max(0, stories.FindIndex(static story => story.story == chosen));
        storyScroll.FocusThumbnail(last);
        Choose(stories[last]);
    }

    void Choose(StoryBookTable.Param story)
    {
        // Set before the repaint, since the rows compare their story with it.
        chosen = story.story;
        storyScroll.RePaint();
        titleText.SetTextLabel(story.Title);
        aboutText.SetTextLabel(story.Title + "_Text");
        // The pictures are told apart by the names of their objects, so these must match the
        // table. A story without a picture gets the one named "advice".
        foreach (var picture in pictureList)
            picture.Active = picture.Name == (story.picture == "" ? "advice" : story.picture);
    }

    /// <summary>Advice is told over the book, a story has the house to itself.</summary>
    IEnumerator Read()
    {
        if (stories.Find(static story => story.story == chosen) is not { } story)
            yield break;
        // A story with a hint flag is played right here. Any other is handed over with a callback
        // that loads the reading scene first and then adds this book to it.
        if (story.hint != "")
            yield return Stories.Play(story.story);
        else
            GameScriptManager.Instance.Retell(story.story, static () =>
            {
                LoadingManager.Instance.StartLoad(ScneType.AdventureBook, LoadUIController.LoadType.Normal);
                LoadingManager.Instance.StartAddSceneLoad(Scene, LoadUIController.LoadType.Blank);
            });
    }
}
