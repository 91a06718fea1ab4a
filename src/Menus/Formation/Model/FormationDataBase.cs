using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// The player's teams, statues, minds and items, as the screens of formation and growth see them. A list is asked for once: it holds as
/// long as its reply is kept, and whoever changes something on the server drops the replies that it made old.
/// </summary>
public sealed partial class FormationDataBase
{
    public const int mindStorageMax = 3;

    /// <summary>Each list's reply that the lists here were taken from.</summary>
    readonly Dictionary<Type, ResponseParamBase> takenIn = [];

    /// <summary>One list is set up at a time.</summary>
    bool isLockSetupAPI;

    static RequestResponseManager Requests => RequestResponseManager.Instance;

    /// <summary>Those for the action battle come first.</summary>
    public List<TeamInfo> teamList { get; private set; } = [];

    public List<PvpTeamInfo> pvpTeamList { get; private set; } = [];
    public List<StatueInfo> statueList { get; private set; } = [];

    /// <summary>Those that the player has with him, not in a storage.</summary>
    public List<MindInfo> mindList { get; private set; } = [];

    public List<ItemInfo> itemList { get; private set; } = [];

    /// <summary>Which slots for minds are open, and what the next one costs.</summary>
    public MindSeqInfo mindSeqInfo { get; private set; } = new();

    /// <summary>What he has with him (0), and the storages 1 to 3.</summary>
    public List<MindStorageInfo> mindStorageList { get; } = [];

    public int MindUpperListNum { get; private set; }
    public int BuildGoldRatioInteger { get; private set; } = GameConst.BuildGoldRatioIntDenominator;
    public int BuildGoldAddition { get; private set; }
    public decimal BuildGoldRatio => (decimal)BuildGoldRatioInteger / GameConst.BuildGoldRatioIntDenominator;

    public SortSetting statueSortSetting { get; } = new();
    public SortSetting defaultMindSortSetting { get; } = new();

    /// <summary>For the minds that growth uses up.</summary>
    public SortSetting materialMindSortSetting { get; } = new();

    public sealed class MindStorageInfo
    {
        public int storageId { get; init; }
        public List<MindInfo> mindList { get; set; } = [];
        public int count { get; set; }
        public int capacity { get; set; }
    }

    /// <summary>For screens that are about to open: everything is asked for anew.</summary>
    public void Setup() => Clear();

    public void Clear()
    {
        // New lists: the old ones belong to replies that others may still read.
        teamList = [];
        pvpTeamList = [];
        statueList = [];
        mindList = [];
        itemList = [];
        mindSeqInfo = new();
        MindUpperListNum = 0;
        mindStorageList.Clear();
        takenIn.Clear();
        ClearAllCache();
        statueSortSetting.Reset();
        defaultMindSortSetting.Reset();
        materialMindSortSetting.Reset(SortFilterType.MindTypeBoost);
    }

    /// <summary>Nothing is hidden by filters any more.</summary>
    public void ShowEverything()
    {
        statueSortSetting.SetFilterSet();
        defaultMindSortSetting.SetFilterSet();
        materialMindSortSetting.SetFilterSet(SortFilterType.MindTypeBoost);
    }

    // What is old is asked for again

    public void ClearTeamListCache()
    {
        Requests.ClearResponseCache<TeamInfoResponse>();
        ClearPvpTeamCache();
    }

    public void ClearPvpTeamCache() => Requests.ClearResponseCache<PvpTeamInfoPvpResponse>();
    public void ClearStatueListCache() => Requests.ClearResponseCache<StatueListResponse>();
    public void ClearMindListCache() => Requests.ClearResponseCache<MindListResponse>();
    public void ClearItemListCache() => Requests.ClearResponseCache<ItemListResponse>();
    public void ClearMindStorageListCache() => Requests.ClearResponseCache<MindStorageListResponse>();

    public void ClearAllCache()
    {
        ClearTeamListCache();
        ClearStatueListCache();
        ClearMindListCache();
        ClearItemListCache();
        ClearMindStorageListCache();
    }

    // Setting lists up: yield return what these return

    public IEnumerator SetupTeamList(TeamType type) => type switch
    {
        TeamType.Default when Manager.IsApiError => Enumerable.Empty<object>().GetEnumerator(), // the player has seen the error screen
        TeamType.Default => Setup(new TeamInfoRequest(), TakeIn, tells: true),
        TeamType.PvP => Setup(new PvpTeamInfoPvpRequest(), TakeIn, tells: true),
        _ => Enumerable.Empty<object>().GetEnumerator(),
    };

    void TakeIn(TeamInfoResponse reply)
    {
        teamList = reply.teamList ?? [];
        mindSeqInfo = reply.mindSeqInfo ?? new();
    }

    void TakeIn(PvpTeamInfoPvpResponse reply)
    {
        pvpTeamList = reply.pvpTeamList;
        mindSeqInfo = reply.mindSeqInfo ?? new();
    }

    public IEnumerator SetupStatueList() => Setup(new StatueListRequest(), reply =>
    {
        statueList = reply.statueList;
        statueSortSetting.SetupWithResponseOnServer(reply.sortType);
    });

    public IEnumerator SetupMindList() => Setup(new MindListRequest(), reply =>
    {
        mindList = reply.mindList;
        MindUpperListNum = reply.mindMax;
        BuildGoldRatioInteger = reply.goldRatioInteger;
        BuildGoldAddition = reply.goldAddition;
        defaultMindSortSetting.SetupWithResponseOnServer(reply.sortType);
        materialMindSortSetting.SetupWithResponseOnServer(reply.materialSortType);
        Storage(0).mindList = reply.mindList;
        foreach (var info in reply.storageInfoList)
        {
            Storage(info.storageId).count = info.count;
            Storage(info.storageId).capacity = info.capacity;
        }
    });

    public IEnumerator SetupItemList() => Setup(new ItemListRequest(), reply => itemList = reply.itemList);

    public IEnumerator SetupMindStorageList(int storageId)
    {
        if (storageId is < 1 or > mindStorageMax)
            yield break;
        ClearMindStorageListCache(); // one kind of reply serves all storages
        yield return Setup(new MindStorageListRequest { storageId = storageId }, reply => Storage(storageId).mindList = reply.mindList);
    }

    public IEnumerator MoveMindStorage(int srcStorageId, int dstStorageId, List<int> minds)
    {
        if (srcStorageId == dstStorageId)
            yield break;
        var move = new MindStorageMoveRequest { srcStorageId = srcStorageId, dstStorageId = dstStorageId, mindList = minds };
        Requests.ClearResponseCache<MindStorageMoveResponse>(); // a move isn't a list that could be known already
        yield return Setup(move, _ => ClearMindListCache());
    }

    /// <param name="tells">The player hears why the server says no.</param>
    IEnumerator Setup<T>(RequestParam<T> request, Action<T> takeIn, bool tells = false) where T : ResponseParamBase, new()
    {
        yield return Wait.While(() => isLockSetupAPI, "another list of the formation");
        isLockSetupAPI = true;
        try
        {
            if (Requests.GetResponse<T>() is not { status: Status.E_OK } reply)
            {
                var asked = Api.Ask(request, keep: true);
                yield return asked;
                if (!asked.IsOk)
                    yield break;
                reply = asked.Param;
                if (tells)
                    yield return FormationSceneManager.Instance.TellStatus(asked.Status);
            }
            if (reply.status != Status.E_OK || takenIn.GetValueOrDefault(typeof(T)) == reply)
                yield break;
            takenIn[typeof(T)] = reply;
            takeIn(reply);
        }
        finally
        {
            isLockSetupAPI = false;
        }
    }

    MindStorageInfo Storage(int id)
    {
        if (GetMindStorageInfo(id) is { } known)
            return known;
        var added = new MindStorageInfo { storageId = id };
        mindStorageList.Add(added);
        return added;
    }
}
