/*
 * Runs the card table before a battle. StartLoad refreshes the user info, lays the manager's
 * selectTarotList on the places by index and deals them in. A tap on a card then runs Select,
 * which hands the card to the manager, plays its turning and starts the battle, while the reverse
 * button runs DealAgain after a confirmation. Cards, used cards and the error flag all live in
 * VorlanDungeonManager, and the back key stays locked from the first frame until the component is
 * destroyed.
 */
using System.Collections;

namespace Qov;

/// <summary>Three cards on a table, each lying one way or the other. The player takes one into the battle, or has others dealt.</summary>
public partial class VorlanDungeonCardSelectUIController : Component
{
    const string ANIME_LABEL_IN = "In", ANIME_LABEL_SELECT = "Select", ANIME_LABEL_DUMP = "Dump", BACK_LOCK_NAME = "TarotCardLock";

    /// <summary>A place on the table.</summary>
    [Authored]
    public partial class Place
    {
        public SceneObject rootObject;
        public Animator anime;
        public BaseImgButtonCallbackEvent normal, reversed;
        public BaseTextBox nameText, infoText;

        /// <summary>
        /// Without a card the place is only hidden and keeps its old contents, so callers may pass
        /// null for places beyond the end of the list.
        /// </summary>
        public void Show(TarotInfo? card, Sprite? picture)
        {
            rootObject.Active = card is not null;
            if (card is null)
                return;
            bool isReversed = card.position == TarotPosition.Reverce;
            // One button is visible at a time, and it alone gets the picture; both lead to the
            // same Select.
            normal.SetActive(!isReversed);
            reversed.SetActive(isReversed);
            (isReversed ? reversed : normal).SetSprite(picture);
            var texts = TextManager.Instance;
            nameText.SetText(texts.GetString(card.name) + texts.GetString(isReversed
                ? "DUNGEON_SCENE_CARD_003" : "DUNGEON_SCENE_CARD_002"));
            infoText.SetTextLabel(card.description);
        }
    }

    [Authored] List<Place> places;

    /// <summary>The chosen card is turned over.</summary>
    [Authored(Plays = "In>Open")] Animator cardReturnAnime;
    [Authored] BaseImgScript cardReturnImg, cardReturnRevImg;

    [Authored] BaseImgButtonCallbackEvent reverseButton;

    /// <summary>By their numbers.</summary>
    [Authored] List<Sprite> cardImages;
    [Authored] List<BaseImgScript> usedCards;
    [Authored] SceneObject usedGroup;

    static VorlanDungeonManager Dungeon => VorlanDungeonManager.Instance;

    /// <summary>
    /// A number outside the list falls back to the first image, so cardImages needs at least one
    /// entry as soon as a card is shown.
    /// </summary>
    Sprite? PictureOf(TarotInfo? card) => card is null ? null : cardImages.ElementAtOrDefault(card.imgNo) ?? cardImages[0];

    protected override void OnFirstFrame()
    {
        HistoryManager.LockBackKey(BACK_LOCK_NAME);
        for (int i = 0; i < places.Count; i++)
        {
            // Each handler needs its own copy: the loop variable is shared by the lambdas and
            // would hold places.Count for all of them once the loop is over.
            int place = i;
            this.On(places[i].normal, () => Select(place));
            this.On(places[i].reversed, () => Select(place));
        }
        this.On(reverseButton, () => CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi,
            "DUNGEON_DIALOG_005", "DUNGEON_DIALOG_005_YES", "DUNGEON_DIALOG_CLOSE", yes =>
            {
                if (yes)
                    this.Do(DealAgain());
            }));
        this.Open(StartLoad());
    }

    protected override void OnDestroyed() => HistoryManager.ReleaseBackKey(BACK_LOCK_NAME);

    IEnumerator StartLoad()
    {
        cardReturnAnime.Object.Active = false;
        // With no cards the player is told so, and neither the request nor the deal takes place.
        if (Dungeon.selectTarotList.Count == 0)
        {
            VorlanDungeonManager.TellNoCards();
            yield break;
        }
        yield return Dungeon.RequestUserInfo();
        ShowCards();
        usedGroup.Active = Dungeon.usedTarotList.Count > 0;
        for (int i = 0; i < usedCards.Count; i++)
        {
            var card = Dungeon.usedTarotList.ElementAtOrDefault(i);
            usedCards[i].Object.Active = card is not null;
            usedCards[i].SetSprite(PictureOf(card));
        }
        this.Do(Deal());
    }

    void ShowCards()
    {
        for (int i = 0; i < places.Count; i++)
        {
            var card = Dungeon.selectTarotList.ElementAtOrDefault(i);
            places[i].Show(card, PictureOf(card));
        }
    }

    IEnumerator Deal()
    {
        // The cards wait for the loading screen to go, or their entrance would play while it is
        // still up.
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading);
        yield return Play(ANIME_LABEL_IN);
    }

    /// <summary>All cards at once.</summary>
    IEnumerator Play(string state)
    {
        var dealt = places.Where(static place => place.rootObject.Active).ToList();
        // All triggers are set before the first wait, so the cards move together; waiting inside
        // this loop would move them one after another.
        dealt.ForEach(place => place.anime.SetTrigger(state));
        foreach (var place in dealt)
            yield return UIUtil.WaitAnimation(place.anime, state);
    }

    IEnumerator DealAgain()
    {
        yield return Dungeon.RequestTarotFlip();
        // On an error the cards on the table stay as they are and can still be chosen.
        if (Dungeon.requestError)
            yield break;
        yield return Play(ANIME_LABEL_DUMP);
        // The new faces are put on between the two animations, when the old cards have gone and
        // the new ones have not yet come in.
        ShowCards();
        yield return Play(ANIME_LABEL_IN);
    }

    // The choice

    IEnumerator Select(int place)
    {
        // The index is in range because ShowCards hides every place that has no card, and a hidden
        // place can't be tapped.
        var card = Dungeon.selectTarotList[place];
        Dungeon.ChooseCard(card);
        reverseButton.SetActive(false);
        // With place 1 chosen out of three, place 1 plays Select while 0 and 2 play Dump; only the
        // chosen one is waited for.
        for (int i = 0; i < places.Count; i++)
            if (places[i].rootObject.Active)
                places[i].anime.SetTrigger(i == place ? ANIME_LABEL_SELECT : ANIME_LABEL_DUMP);
        yield return UIUtil.WaitAnimation(places[place].anime, ANIME_LABEL_SELECT);

        bool isReversed = card.position == TarotPosition.Reverce;
        // StartLoad switched this object off, so it has to be active again before its trigger is
        // set.
        cardReturnAnime.Object.Active = true;
        cardReturnImg.Object.Active = !isReversed;
        cardReturnRevImg.Object.Active = isReversed;
        (isReversed ? cardReturnRevImg : cardReturnImg).SetSprite(PictureOf(card));
        cardReturnAnime.SetTrigger(ANIME_LABEL_IN);
        yield return UIUtil.WaitAnimation(cardReturnAnime, ANIME_LABEL_IN);
        yield return StartVorlanBattle(card);
    }

    /// <summary>If the battle can't begin, the player is told why and stands on his floor again.</summary>
    static IEnumerator StartVorlanBattle(TarotInfo card)
    {
        var quest = VorlanQuestSceneManager.Instance;
        // The floor, stage, team and card are handed over first, as StartVorlanQuest gets none of
        // them itself.
        quest.ChooseFloor(Dungeon.selectedDungeonId, Dungeon.playedFloorNum, Dungeon.selectedStageInfo, Dungeon.selectedTeamInfo, card);
        yield return quest.StartVorlanQuest(null);
        if (!quest.vorlanQuestError)
            yield break;
        // The error box has to be closed before the screen goes back, or the player would be moved
        // away while still reading it.
        yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox, "the player's answer");
        HistoryManager.Instance.ExecBack();
    }
}
