using System.Collections;
using GwSystem.GwUI;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>What all of the clan's screens need: names of texts and emblems, levels, and words for what the server refuses.</summary>
public static class ClanCommonUtility
{
    public enum ClanStatus { None, Applying, AlreadyMember }

    public enum ClanPosition { Applying = -1, None, SubLeader, Leader }

    /// <summary>Where something was asked for: the same refusal is told in other words.</summary>
    public enum ClanRequestScene { None, Recommend, EntranceNoApplication, EntranceApplication, ClanHome }

    /// <summary>What a clan's level unlocks.</summary>
    public enum ClanFunctionType { TOWN_FUNCTION_SUBMASTER, TOWN_FUNCTION_OBJECT_SET, TOWN_FUNCTION_MAP_CHANGE }

    static readonly Dictionary<Status, string> refusals = new()
    {
        [Status.E_STRLEN_ULIMIT] = "ERROR_TEXT_00900021",
        [Status.E_NG_WORD] = "ERROR_TEXT_00900020",
        [Status.E_CLAN_AFFILIATION] = "ERROR_TEXT_00900013",
        [Status.E_CLAN_NOT_AFFILIATION] = "ERROR_TEXT_00900017",
        [Status.E_CLAN_LEADER] = "ERROR_TEXT_00900036",
        [Status.E_CLAN_NOT_AUTHORITY] = "ERROR_TEXT_00900018",
        [Status.E_CLAN_RESTRICT] = "Clan_EVENTOPEN",
        [Status.E_CLAN_ALL_RESTRICT] = "ERROR_TEXT_00900040",
        [Status.E_CLAN_NOT_EXIST] = "ERROR_TEXT_00900012",
        [Status.E_CLAN_NOT_REQUEST] = "ERROR_TEXT_00900015",
        [Status.E_CLAN_MEMBER_MAX] = "ERROR_TEXT_00900014",
        [Status.E_CLAN_USER_NOTO_FOUND] = "ERROR_TEXT_00900016",
        [Status.E_CLAN_BLOCKED_BY_LEADER] = "ERROR_TEXT_00900037",
        [Status.E_CLAN_SUBLEADER_NUM_MAX] = "ClanSubMasterMax",
        [Status.E_CLAN_NOT_DONATION_ITEM] = "ERROR_TEXT_00900042",
        [Status.E_CLAN_LEVEL_MAX] = "ERROR_TEXT_01200015",
        [Status.E_EVENT_NOT_OPEN] = "Clan_EVENT_NOT_OPEB",
    };

    /// <summary>Where the words are others.</summary>
    static readonly Dictionary<(Status, ClanRequestScene), string> otherWords = new()
    {
        [(Status.E_CLAN_NOT_EXIST, ClanRequestScene.Recommend)] = "",
        [(Status.E_CLAN_NOT_EXIST, ClanRequestScene.ClanHome)] = "ERROR_TEXT_00900006",
        [(Status.E_CLAN_NOT_EXIST, ClanRequestScene.EntranceNoApplication)] = "ERROR_TEXT_00900005",
        [(Status.E_CLAN_BLOCKED_BY_LEADER, ClanRequestScene.ClanHome)] = "ERROR_TEXT_00900038",
    };

    // Names

    public static string GetPolicyTextID(int policy) => $"ClanPolicy_{policy:00}";
    public static string GetAcitivTimeTextID(int activTime) => $"ClanActiveTime_{activTime:00}";
    public static string GetApproval(int approval) => $"ClanApproval_{approval:00}";
    public static string MakeEmblemAssetName(int emblemNo) => $"ce_{emblemNo:0000}.bytes";

    // Pictures

    public static IEnumerator SetupClanEmblem() =>
        CommonUIManager.Instance.InitPool(ImagePoolType.ClanEmblem, ResourceConst.HaveClanEmblemMaxNum, MakeEmblemAssetName);

    public static void DestroyClanEmblem() => CommonUIManager.Instance.DestroyPool(ImagePoolType.ClanEmblem, false);

    public static void LoadClanEmblem(string assetName, SceneObject target)
    {
        if (ClanInfo.IsEmblem(assetName))
            CommonUIManager.Instance.LoadResource(ImagePoolType.ClanEmblem, target, assetName);
    }

    // Refusals

    /// <summary>The words for a refusal; empty if there are none to say.</summary>
    public static string GetResponseErrorMsg(Status status, ClanRequestScene scene) =>
        otherWords.GetValueOrDefault((status, scene)) ?? refusals.GetValueOrDefault(status) ?? status.ToString();

    /// <summary>
    /// Tells the player what the server refused. False if that is no reason to stop: there is nothing to tell, or one who asks to be
    /// let in hears that he has no clan.
    /// </summary>
    public static bool OpenRequestErrorMsg(Status status, ClanRequestScene scene)
    {
        string label = status == Status.E_OK ? "" : GetResponseErrorMsg(status, scene);
        if (label == "")
            return false;
        if (status == Status.E_CLAN_AFFILIATION)
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, status, label, "ClanOkText_01");
        else
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, label, "ClanOkText_01");
        return (status, scene) != (Status.E_CLAN_NOT_AFFILIATION, ClanRequestScene.EntranceApplication);
    }

    // Texts

    /// <summary>The first lines, and of each the first signs.</summary>
    public static string CheckNewLineMax(string text, int lineMax, int colmunMax) =>
        string.Join('\n', text.Split('\n').Take(lineMax).Select(line => line.Length > colmunMax ? line[..colmunMax] : line));

    // Levels

    /// <summary>The points with which a level begins; 0 for one that isn't in the table.</summary>
    public static int GetTotalRankUpPoint(int targetRank) => ClanTable.GetParameter(targetRank)?.exp ?? 0;

    /// <summary>The points from this level to the next.</summary>
    public static int GetNextRankUpExperience(int rank) =>
        ClanTable.GetParameter(rank) is { } now && ClanTable.GetParameter(rank + 1) is { } next ? next.exp - now.exp : 0;

    /// <summary>The level that so many points make, and how many of them lie in it.</summary>
    public static int GetPointToLevel(int point, out int currentLevelPoint)
    {
        for (int level = ClanManager.Instance.ClanLevelMax; level > 0; level--)
            if (GetTotalRankUpPoint(level) <= point)
            {
                currentLevelPoint = point - GetTotalRankUpPoint(level);
                return level;
            }
        currentLevelPoint = 0;
        return 0;
    }

    /// <summary>What the level unlocks.</summary>
    public static string GetClanFunctionText(int clanLevel) =>
        clanLevel <= ClanManager.Instance.ClanLevelMax && ClanTable.GetParameter(clanLevel) is { function_Text: not "" } row
            ? TextManager.Instance.GetString(row.function_Text) : "";

    /// <summary>What the clan's levels have unlocked so far, a line each.</summary>
    public static string GetUnlockedFunctionsText(ClanInfo clan) =>
        string.Join('\n', Enumerable.Range(1, clan.clanLevel).Select(ClanTable.GetParameter)
            .Where(row => row is not null && clan.clanFunctionList.Contains(row.function_Id))
            .Select(static row => TextManager.Instance.GetString(row!.function_Text)));

    public static bool IsClanFunction(ClanFunctionType type) =>
        ClanManager.Instance.ClanInfoCache?.clanFunctionList.Contains(type.ToString()) == true;
}
