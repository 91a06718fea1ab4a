/*
 * Fills one row of a ranking list, for a player or for a clan. The caller picks SetUserInfo or
 * SetTownInfo; each fills what is its own, then passes place and score to SetCommonRankingInfo.
 * Both set the same groups and the same small text, so a row can be filled again with the other
 * kind.
 */
namespace Qov;

/// <summary>One place of a ranking: a player's, or a clan's.</summary>
public partial class RankingBannerController : Component
{
    /// <summary>Whoever was here so many minutes ago still is.</summary>
    const int presentMinutes = 10;

    [Authored] SceneObject icon, myRankImg, activeIcon, rankGroup, winGroup;
    [Authored] BaseTextBox nameText, rankingOrderText, rankingScoreText, winNumText, loseNumText, rankText, memberCountText;

    /// <summary>For the first three.</summary>
    [Authored] List<SceneObject> rankingOrderGroup;

    public void SetUserInfo(PersonalRankingInfo row, bool isOwn)
    {
        var lastLogin = TimeManager.GetDateTime(row.lastLoginAt);
        // Measured against the server's time: a login 9 minutes ago counts as present, one exactly
        // 10 minutes ago does not.
        bool isHere = (RequestResponseManager.Instance.serverTime - lastLogin).TotalMinutes < presentMinutes;
        Thumbnails.ShowStatue(icon, row.statueId);
        nameText.SetText(Text.Literal(row.username));
        rankGroup.Active = true;
        winGroup.Active = row.winCount + row.loseCount > 0;
        rankText.SetIntegerText(row.userRank);
        winNumText.SetIntegerText(row.winCount);
        loseNumText.SetIntegerText(row.loseCount);
        activeIcon.Active = isHere;
        // The text that holds a clan's member count holds a player's last login here; it is empty
        // while he counts as present.
        memberCountText.SetText(isHere ? "" : LastLogin.CreateLastLoginText(lastLogin));
        SetCommonRankingInfo(row.rank, row.userEventPoint, isOwn);
    }

    public void SetTownInfo(ClanRankingInfo row, bool isOwn)
    {
        CommonUIManager.Instance.LoadResource(ImagePoolType.ClanEmblem, icon, row.emblem);
        nameText.SetText(Text.Literal(row.clanName));
        rankGroup.Active = winGroup.Active = activeIcon.Active = false;
        memberCountText.SetText(TextManager.Instance.GetStringFormat("Ranking_Members", row.memberNum));
        SetCommonRankingInfo(row.rank, row.clanEventPoint, isOwn);
    }

    void SetCommonRankingInfo(int place, long score, bool isOwn)
    {
        myRankImg.Active = isOwn;
        for (int i = 0; i < rankingOrderGroup.Count; i++)
            rankingOrderGroup[i].Active = place == i + 1;
        // Only places beyond the badges show as a number: with three badges, place 2 lights the
        // second, place 4 shows its number, and place 0 shows neither.
        rankingOrderText.Object.Active = place > rankingOrderGroup.Count;
        rankingOrderText.SetIntegerText(place);
        rankingScoreText.SetLongText(score);
    }
}
