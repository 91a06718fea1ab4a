/*
 * Runs the friends' screen: four tabs over one scrolling list, with sorting, searching and the
 * buttons of each row. SwitchSubMenu picks the request for a tab; its reply brings the users and
 * the saved sort type, and UpdateFollowListUI sorts and draws them. The rows read userInfoList by
 * index, so that list has to be in its final order before the scroll view is filled or repainted.
 * Requests go through CallCommonFollowAPI, which shows the server's refusals. A row's action
 * changes the user object itself after the server agrees, and the list is then redrawn without
 * being fetched again.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>Whom the player follows, who follows him, whom he blocks, and a search for others.</summary>
public partial class FriendUIController : Component
{
    public enum SubMenu { Follow, Follower, Search, Block }

    /// <summary>In the order of <see cref="SubMenu"/>.</summary>
    [Authored] BaseToggleGroup rightToggleGroup;
    [Authored] BaseTextBox numberText, emptyText;
    [Authored] BaseScrollRectController scrollRect;
    [Authored] SceneObject emptyGroup, sortGroup;

    /// <summary>In the order of <see cref="FollowSort.SortType"/>, without the first.</summary>
    [Authored] BaseDropdown sortPicker;
    [Authored] BaseImgButtonCallbackEvent switchSortOrderButton;
    [Authored(Plays = "Up Down")] Animator orderAnimator;

    [Authored] SceneObject searchWindowGroup;
    [Authored] BaseInputField searchUserInputField;
    [Authored] BaseImgButtonCallbackEvent searchButton, clanMembersButton;

    readonly Thumbnails thumbnails = new();
    List<FollowListUserInfo> userInfoList = [];
    SubMenu currentSubMenu;
    FollowSort.SortType currentSortType;
    /// <summary>
    /// The last search that found somebody, or null. It lets the search tab be filled again on
    /// return or after a change in a profile.
    /// </summary>
    SearchUserRequest? lastSearch;
    /// <summary>
    /// Belongs to the screen, not to a tab: it survives tab changes and isn't sent to the server.
    /// </summary>
    bool reverseOrderList;

    static CommonUIManager Common => CommonUIManager.Instance;

    static UserInfo Player => RequestResponseManager.Instance.responseCacheManager.userInfo ?? new();

    protected override void OnFirstFrame() => Start(Open());

    protected override void OnDestroyed()
    {
        thumbnails.Release();
        // The manager outlives this screen, and its callback would otherwise still start routines
        // on it.
        UserDataManager.Instance.closeDetailEvent = null;
        Common.PushEvent(UIEventType.MypageNotify);
    }

    IEnumerator Open()
    {
        yield return this.Open(Load());
        yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintFollowLabel);
    }

    IEnumerator Load()
    {
        // Looks up userInfoList and the tab when a row is drawn, not now, so it keeps working
        // after the list is replaced.
        scrollRect.loadThumnail = (row, index) => row.Get<FriendBannerController>()?.UpdateUI(userInfoList[index], currentSubMenu, this);
        sortPicker.RegistItem([.. Enumerable.Range(1, 6).Select(static i => TextManager.Instance.GetString($"Friends_Sort_{i}"))]);
        yield return thumbnails.Prepare(10);
        yield return SwitchSubMenu(SubMenu.Follow, keepPosition: false);
        if (userInfoList.Count == 0)
            yield return SwitchSubMenu(SubMenu.Follower, keepPosition: false); // those who wait to be followed back
        // The listeners are added only after the first tab is filled, so the loading above can't
        // set them off.
        foreach (var tab in Enum.GetValues<SubMenu>())
            rightToggleGroup.AddListener((int)tab, on =>
            {
                // A toggle also reports being switched off, and the current tab needs no second
                // load.
                if (on && tab != currentSubMenu)
                    this.Do(SwitchSubMenu(tab, keepPosition: false));
            });
        this.On(searchButton, () => Search(new() { id = searchUserInputField.GetText() }));
        this.On(clanMembersButton, SearchClan);
        this.On(switchSortOrderButton, SwitchListOrder);
        // The picker has no entry for Default, so its index 0 is SortTypeNew, which is 1.
        sortPicker.dropDown!.Changed += index => this.Do(SwitchSortType((FollowSort.SortType)index + 1));
        UserDataManager.Instance.closeDetailEvent = hasChanged =>
        {
            if (hasChanged)
                this.Do(SwitchSubMenu(currentSubMenu, keepPosition: true));
        };
    }

    // Lists

    IEnumerator SwitchSubMenu(SubMenu tab, bool keepPosition)
    {
        try
        {
            // Set before the request, because the drawing that follows takes its texts, limits and
            // buttons from the current tab.
            currentSubMenu = tab;
            searchWindowGroup.Active = tab == SubMenu.Search;
            switch (tab)
            {
                case SubMenu.Follow:
                    yield return Show(new FollowListRequest(), static reply => (reply.followList, reply.sortType), keepPosition);
                    break;
                case SubMenu.Follower:
                    yield return Show(new FollowerListRequest(), static reply => (reply.followerList, reply.sortType), keepPosition);
                    break;
                case SubMenu.Block:
                    yield return Show(new BlockListRequest(), static reply => (reply.blockList, reply.sortType), keepPosition);
                    break;
                case SubMenu.Search when lastSearch is not null:
                    yield return Search(new() { id = lastSearch.id, clanId = lastSearch.clanId }, isAgain: true, keepPosition);
                    break;
                default:
                    // The search tab before any successful search: an empty list and no request.
                    UpdateFollowListUI([], keepPosition: false);
                    break;
            }
        }
        finally
        {
            // Puts the toggle in step when the tab was chosen by code, as at the start. In
            // finally, so it happens however the loading ends.
            rightToggleGroup.SetIsOnTrigger((int)currentSubMenu, isOn: true, forceIgnoreCallRegistFunc: true);
        }
    }

    IEnumerator Show<T>(RequestParam<T> request, Func<T, (List<FollowListUserInfo> List, int Sort)> read,
        bool keepPosition) where T : ResponseParamBase, new()
    {
        T? answer = null;
        // The callback runs only on success. After a failure answer stays null, and neither sort
        // type nor list is touched.
        yield return CallCommonFollowAPI(request, reply => answer = reply);
        if (answer is null)
            yield break;
        var (list, sort) = read(answer);
        // Must come before the list is drawn, since UpdateFollowListUI sorts by currentSortType.
        TakeSort(sort);
        UpdateFollowListUI(list, keepPosition);
    }

    /// <summary>Who has never chosen has the first one.</summary>
    void TakeSort(int sort)
    {
        // A saved 0 becomes 1, which is picker entry 0; a saved 4 stays 4, entry 3.
        currentSortType = (FollowSort.SortType)Math.Max(1, sort);
        sortPicker.SetSelectValue((int)currentSortType - 1, fromOrigin: false);
    }

    /// <param name="isAgain">The player didn't ask: nobody found, maybe just blocked, is no news to him.</param>
    IEnumerator Search(SearchUserRequest request, bool isAgain = false, bool keepPosition = false)
    {
        // Needs an id or a clan; with neither, nothing is sent and the shown list stays.
        if (request.id == "" && request.clanId == 0)
            yield break;
        List<FollowListUserInfo> found = [];
        yield return CallCommonFollowAPI(request, reply =>
        {
            TakeSort(reply.sortType);
            // Users the player blocks are left out, so a search that finds only them counts as
            // finding nobody.
            found = reply.searchList.FindAll(static user => user.followStatus != FollowStatus.Blocking);
            if (found.Count == 0 && !isAgain)
                DisplayErrorDialog(Status.E_FOLLOW_SEARCH_NOT_FOUND);
        });
        // Nobody found, or a failed request, also forgets the earlier search, and the list is
        // emptied.
        lastSearch = found.Count > 0 ? request : null;
        UpdateFollowListUI(found, keepPosition);
    }

    /// <summary>Who belongs to the player's clan.</summary>
    IEnumerator SearchClan()
    {
        if (Player.IsJoinClan)
            yield return Search(new() { clanId = Player.clanId });
        else
            Common.OpenTextBox(MultiWindowUIController.Type.Single, "ERROR_TEXT_00900017", "Client_Mes_OK");
    }

    void UpdateFollowListUI(List<FollowListUserInfo> list, bool keepPosition)
    {
        // Sort is stable and ascending; the reversal afterwards gives the descending order, in
        // which equal users are reversed too.
        userInfoList = FollowSort.Sort(list, currentSortType);
        if (reverseOrderList)
            userInfoList.Reverse();
        // Read before Init, which lays the list out anew; Focus then brings the old place back.
        var (place, row) = (scrollRect.scrollRect?.VerticalPosition ?? 1, scrollRect.clickedLineIdx);
        scrollRect.Init(userInfoList.Count);
        if (keepPosition)
            scrollRect.Focus(place, row);
        emptyGroup.Active = userInfoList.Count == 0;
        emptyText.SetTextLabel($"Friends_None_{currentSubMenu}");
        // Sorting is hidden only for a search without results.
        sortGroup.Active = currentSubMenu != SubMenu.Search || userInfoList.Count > 0;
        int max = currentSubMenu switch
        {
            SubMenu.Follow => Player.followMax,
            SubMenu.Follower => Player.followerMax,
            _ => Player.blockMax
        };
        numberText.SetText(currentSubMenu == SubMenu.Search ? "" : $"{userInfoList.Count} / {max}");
    }

    void SwitchListOrder()
    {
        reverseOrderList = !reverseOrderList;
        orderAnimator.SetTrigger(reverseOrderList ? "Up" : "Down");
        // No new sorting is needed: the list is already in order, so turning it round in place and
        // repainting the rows is enough.
        userInfoList.Reverse();
        scrollRect.RePaint();
    }

    /// <summary>The server keeps the choice, and the list comes back with it.</summary>
    IEnumerator SwitchSortType(FollowSort.SortType sort)
    {
        if (sort == currentSortType)
            yield break;
        var list = currentSubMenu switch
        {
            SubMenu.Follow => FollowSort.ListType.ListTypeFollow,
            SubMenu.Follower => FollowSort.ListType.ListTypeFollower,
            SubMenu.Search => FollowSort.ListType.ListTypeSearchResult,
            _ => FollowSort.ListType.ListTypeBlock,
        };
        // Saved first, because the reply to the reload brings the sort type that TakeSort then
        // applies.
        yield return CallCommonFollowAPI(new SaveSortFollowRequest { listType = (int)list, sortType = (int)sort }, static _ => { });
        yield return SwitchSubMenu(currentSubMenu, keepPosition: false);
    }

    // What a row's buttons do

    public void OnClickFollowButton(FollowListUserInfo user) => this.Do(user.following
        ? Change(new ReleaseFollowRequest { id = user.id }, user, SubMenu.Follow, () => user.following = false)
        : Change(new SetFollowRequest { id = user.id }, user, null, () => user.following = true));

    public void OnClickFollowerButton(FollowListUserInfo user) => this.Do(SendAway(user));

    /// <summary>Only the other one can bring that back, so the player is asked first.</summary>
    IEnumerator SendAway(FollowListUserInfo user)
    {
        bool isSure = false;
        Common.OpenTextBox(MultiWindowUIController.Type.Loss, "Friends_SendAway", "Client_Mes_yes", "Client_Mes_no", yes => isSure = yes);
        // The box's callback sets isSure; this waits until the box is gone. Closing it without a
        // yes leaves isSure false and sends nothing.
        yield return Wait.ForPlayer(static () => !Common.HasTextBox);
        if (isSure)
            yield return Change(new ReleaseFollowerRequest { id = user.id }, user, SubMenu.Follower, () => user.followed = false);
    }

    /// <param name="leaves">The tab on which the player is then no longer listed.</param>
    IEnumerator Change<T>(RequestParam<T> request, FollowListUserInfo user, SubMenu? leaves, Action change) where T : ResponseParamBase,
    new()
    {
        yield return CallCommonFollowAPI(request, _ =>
        {
            change();
            // Unfollowing on the Follow tab removes the row, but on the Follower tab it only
            // changes the flag and the button. With leaves null this is never true, so following
            // somebody removes no one.
            if (currentSubMenu == leaves)
                userInfoList.Remove(user);
        });
        // Undoes the reversal before UpdateFollowListUI sorts and reverses again. Equal users A, B
        // shown as B, A go back to A, B, stay so in the stable sort and end as B, A; without this
        // line they would swap places at each change.
        if (reverseOrderList)
            userInfoList.Reverse();
        UpdateFollowListUI(userInfoList, keepPosition: true);
    }

    public void OnClickLeaderButton(FollowListUserInfo user) => this.Do(UserDataManager.Instance.OpenProfile(user.id, DisplayErrorDialog));

    static IEnumerator CallCommonFollowAPI<T>(RequestParam<T> request, Action<T> take) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        yield return reply;
        if (reply.Succeeded)
            take(reply.Param);
        else if (reply.IsOk)
            DisplayErrorDialog(reply.Status);
    }

    static void DisplayErrorDialog(Status status)
    {
        string label = GetErrorTextLabel(status);
        if (status is Status.E_FOLLOW_NOT_FOLLOWER or Status.E_FOLLOW_NOT_BLOCK or Status.E_FOLLOW_ALREADY_BLOCK)
            Common.OpenTextBox(MultiWindowUIController.Type.Single, status, label, "Client_Mes_OK");
        else
            Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");
    }
}
