using System.Collections;
using static Qov.TutorialFlagTable;

namespace Qov;

/// <summary>
/// Which tutorials, hints and feature marks the player has behind him. It starts what is due and keeps the server's copy in step.
/// </summary>
public partial class TutorialManager : BaseSingleton<TutorialManager>
{
    const string HintLock = "hint";

    static TutorialFlagTable? Table => TutorialFlagTable.Instance;

    readonly List<BoolType> tutorialFlagList = [];

    /// <summary>Main tutorials that could not be told in this run: without this their turn would come again at once, for ever.</summary>
    readonly HashSet<int> untold = [];

    /// <summary>A flag changed since the server last took the list.</summary>
    bool notFlagSaveToServer;

    public bool RunTutorial { get; set; }

    /// <summary>Set by scripts that lead the player elsewhere: no further tutorial follows the running one.</summary>
    public bool StopAutoNextTutorial { get; set; }

    public void Rest()
    {
        RunTutorial = false;
        untold.Clear();
        Stories.Player?.Reset();
    }

    // Flags

    public void InitFlagList()
    {
        tutorialFlagList.Clear();
        if (Table is { } table)
            tutorialFlagList.AddRange(Enumerable.Repeat(BoolType.False, table.paramList.Count));
    }

    public void UpdateTutorialFlag(IReadOnlyList<BoolType>? flagList)
    {
        for (int i = 0; i < Math.Min(tutorialFlagList.Count, flagList?.Count ?? 0); i++)
            tutorialFlagList[i] = flagList![i];
    }

    public Param? GetFlagParameter(string flagLabel) => Table?.GetParametor(flagLabel);

    public bool IsFlagOn(string flagLabel) => IsOn(GetFlagParameter(flagLabel));

    public void SetFlagOn(string flagLabel) => OnSetFlag(flagLabel, BoolType.True);

    public void SetFlagOff(string flagLabel) => OnSetFlag(flagLabel, BoolType.False);

    public void OnSetFlag(string flagLabel, BoolType flag)
    {
        if (GetFlagParameter(flagLabel) is { } row && HasFlag(row))
            tutorialFlagList[row.id] = flag;
    }

    bool HasFlag(Param row) => row.id >= 0 && row.id < tutorialFlagList.Count;

    bool IsOn(Param? row) => row is not null && HasFlag(row) && tutorialFlagList[row.id] == BoolType.True;

    /// <summary>No main tutorial that starts by itself is left.</summary>
    public bool IsClearAllTutorial() =>
        Table is { } table && table.paramList.TrueForAll(row => !row.IsMain || row.launchType == LaunchType.Manual || IsOn(row));

    /// <summary>A new category of quests is open and the player hasn't been shown it.</summary>
    public bool IsVorlanCategoryUnLock() =>
        (IsFlagOn(GameConst.OPEN_FLAG_VORLAN_DAILY) && !IsFlagOn(GameConst.OPEN_FLAG_VORLAN_DAILY_ANIM)) ||
        (IsFlagOn(GameConst.OPEN_FLAG_VORLAN_EVENT) && !IsFlagOn(GameConst.OPEN_FLAG_VORLAN_EVENT_ANIM));

    // What is due

    /// <summary>
    /// The main tutorial whose turn it is, if it belongs to this launch point. With the check, those that the player
    /// has outgrown are skipped for good.
    /// </summary>
    public Param? HasMainTutorial(LaunchType launchType, bool checkEnable)
    {
        foreach (var row in Table?.paramList ?? [])
        {
            if (!row.IsMain || IsOn(row) || untold.Contains(row.id))
                continue;
            if (row.launchType != launchType)
                return null;
            if (!checkEnable)
                return row;
            if (IsEnableLaunchTutorial(row) is not { } enabled)
                return null;
            if (enabled)
                return row;
            SetFlagOn(row.flagLabel);
        }
        return null;
    }

    /// <summary>
    /// Whether the player still needs it; null while his record isn't known, so that nothing is skipped by chance of timing.
    /// </summary>
    public bool? IsEnableLaunchTutorial(Param tutorialParam)
    {
        var player = RequestResponseManager.Instance.responseCacheManager.userInfo;
        return tutorialParam.flagLabel switch
        {
            "TUTORIAL_00" => NeededBelowRank(2, "TUTORIAL_01"),
            "TUTORIAL_07" => NeededBelowRank(3, "TUTORIAL_08"),
            "TUTORIAL_09" => player is null ? null : player.stoneNumFree != 0 && player.statueNum <= 1,
            _ => true,
        };

        bool? NeededBelowRank(int rank, string follower)
        {
            if (player is null || player.userRank < rank)
                return player is null ? null : true;
            SetFlagOn(follower);
            return false;
        }
    }

    public void DownloadMainTutorialData()
    {
        var files = (Table?.paramList ?? [])
            .Where(row => row.IsMain && row.scriptPackName != "")
            .SelectMany(row => new[] { row.scriptPackName + ".bytes",
                ResourceConst.GetScriptLanguagePackName(row.scriptPackName) + ".bytes" })
            .Distinct().ToList();
        if (files.Count > 0)
            ResourceUtility.Instance.DownloadFile(files);
    }

    // Playing

    /// <summary>Starts the main tutorials of this launch point, one after another; null when none is due.</summary>
    public Routine? StartTutorials(LaunchType launchType, Action<Param>? onScriptStartCallback = null,
        Action? onScriptAllEndCallback = null)
    {
        if (Stories.Player is not { } player || HasMainTutorial(launchType, true) is null)
            return null;
        return player.StartStepRoutine(Chain());

        IEnumerator Chain()
        {
            StopAutoNextTutorial = false;
            while (!StopAutoNextTutorial)
            {
                yield return Wait.While(() => RunTutorial);
                if (HasMainTutorial(launchType, true) is not { } row)
                    break;
                onScriptStartCallback?.Invoke(row);
                yield return StartTutorial(row);
                if (!IsOn(row))
                    untold.Add(row.id);
            }
            onScriptAllEndCallback?.Invoke();
        }
    }

    /// <summary>Plays a screen's hint the first time. Whoever has touched the menu bar on the way in hears it when he comes back.</summary>
    public IEnumerator CheckAndStartTutorial(string flagLabel)
    {
        if (IsFlagOn(flagLabel))
            yield break;
        HistoryManager.LockBackKey(HintLock); // the screen isn't at rest yet
        try
        {
            yield return Wait.While(static () => LoadingManager.Instance.IsLoading || Changeover.IsOn, "the screen to come");
            yield return null; // now the bar answers
        }
        finally
        {
            HistoryManager.ReleaseBackKey(HintLock);
        }
        if (!LoadingManager.Instance.IsLoading)
            yield return StartTutorial(flagLabel);
    }

    public IEnumerator StartTutorial(string flagLabel) => StartTutorial(GetFlagParameter(flagLabel));

    public IEnumerator StartTutorial(Param? flagPalam)
    {
        if (flagPalam is null || Stories.Player is null)
            yield break;
        RunTutorial = true;
        try
        {
            yield return Stories.Play(flagPalam.scriptPackName, flagPalam.launchType == LaunchType.Tutorial, () => EndOf(flagPalam));
        }
        finally
        {
            RunTutorial = false;
        }
    }

    IEnumerator EndOf(Param row)
    {
        SetFlagOn(row.flagLabel);
        notFlagSaveToServer = true;
        if (row.autoSave)
            yield return SaveFlagToServer(false);
        if (row.flagLabel == "TUTORIAL_11")
            AttributionLauncher.TrackEvent(AttributionLauncher.EventType.MainTutorialClear);
    }

    // The server's copy

    /// <summary>Sends the list when something changed, or always if forced. It stays marked until the server has taken it.</summary>
    public IEnumerator SaveFlagToServer(bool forceSave)
    {
        if (!forceSave && !notFlagSaveToServer)
            yield break;
        notFlagSaveToServer = true;
        var reply = Api.Ask(new UpdateTutorialStepRequest { tutorialStep = [.. tutorialFlagList] });
        yield return reply;
        if (reply.Succeeded)
            notFlagSaveToServer = false;
    }

    /// <summary>Takes the server's list over; without force a flag that is on here stays on.</summary>
    public IEnumerator UpdateFlagFromServer(bool forceSet)
    {
        var reply = Api.Ask(new TutorialStepRequest());
        yield return reply;
        if (!reply.IsOk)
            yield break;
        var flags = reply.Param.tutorialStep;
        if (!forceSet)
            flags = [.. flags.Select((flag, i) => i < tutorialFlagList.Count && tutorialFlagList[i] == BoolType.True
                ? BoolType.True : flag)];
        UpdateTutorialFlag(flags);
    }
}
