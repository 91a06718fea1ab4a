/*
 * Shows the player's clan, filled once when the screen starts. Load prepares the thumbnails, has
 * ClanManager refresh the shared ClanInfoCache, and passes the record to Fill, which works out the
 * level from the clan's points. The thumbnails are released with the component.
 */
using System.Collections;
using static Qov.ClanCommonUtility;

namespace Qov;

/// <summary>The player's clan as all its members see it: what it is, how far it has come, and who belongs to it.</summary>
public partial class ClanDetailUIController : Component
{
    [Authored] ClanInfomationUI detail;
    [Authored] BaseImgScript detailClanLevelGauge;
    [Authored] BaseTextBox detailClanId, pointText, nextText, functionText, unlockedText;
    [Authored] SceneObject unlocked;
    [Authored] BaseScrollRectController clanMemberList;

    readonly Thumbnails thumbnails = new();

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(GameConst.ClanMemberCountMax);
        yield return ClanManager.Instance.GetClanInfoCoroutine(static status => OpenRequestErrorMsg(status, ClanRequestScene.None));
        // A failed request leaves the cache as it was, so an earlier record is still shown;
        // without one, nothing is filled.
        if (ClanManager.Instance.ClanInfoCache is { } clan)
            Fill(clan);
    }

    void Fill(ClanInfo clan)
    {
        detail.Fill(clan);
        detailClanId.SetIntegerText(clan.clanId);
        int level = GetPointToLevel(clan.clanPoint, out int inLevel), size = GetNextRankUpExperience(level);
        // If levels begin at 300 and 500 points, 350 points show as 50 of 200. With no next level
        // size is 0, and the gauge is full at 1 of 1.
        detailClanLevelGauge.SettingUpdate(size == 0 ? 1 : inLevel, Math.Max(1, size));
        pointText.SetIntegerText(inLevel);
        nextText.SetIntegerText(size);
        // Looks one level ahead; beyond the highest level the text is empty.
        functionText.SetText(GetClanFunctionText(level + 1));
        string functions = GetUnlockedFunctionsText(clan);
        unlocked.Active = functions != "";
        unlockedText.SetText(functions);
        clanMemberList.loadThumnail = (row, index) =>
            row.Get<ClanMemberInfoWindowController>()?.UpdateUI(clan.clanMemberList[index].clanUserInfo!, null);
        clanMemberList.Init(clan.clanMemberList.Count);
    }
}
