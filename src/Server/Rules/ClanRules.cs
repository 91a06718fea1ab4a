using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>"/clan/": one clan of other players to look at, and nobody joins yet.</summary>
public static class ClanRules
{
    const int clanId = 1;

    static ClanInfo Clan(Call call)
    {
        var members = call.World.Others.Where(static other => other.clanId == clanId).ToList();
        return new()
        {
            clanId = clanId,
            clanName = "Night Watch",
            clanMemberNum = members.Count,
            clanMemberMax = 30,
            clanLevel = 1,
            clanLevelMax = 10,
            emblem = "ce_0000.bytes",
            comment = "We keep the lamps lit.",
            clanLeaderName = members[0].username,
            clanMemberList = members.ConvertAll(member => new ClanMemberList { clanUserInfo = Member(member, call), date = ServerDate.Text(call.Now.Date) }),
            eventInfo = new(),
        };
    }

    static UserInfoClan Member(OtherPlayer other, Call call) => new()
    {
        id = other.id,
        username = other.username,
        userRank = other.userRank,
        clanId = clanId,
        comment = other.comment,
        lastLoginAt = ServerDate.Text(call.Now.Date),
        statueInfo = call.Statue(new OwnedStatue { uid = 1, statueId = other.statueId, level = other.level }),
    };

    public static GetClanInfoResponse info(GetClanInfoRequest request, Call call) => new() { clanInfo = Clan(call) };
    public static GetRecommendClanResponse recommend(GetRecommendClanRequest request, Call call) => new() { clanInfo = Clan(call) };

    /// <summary>Three searches share the path. They differ in what they name, and there is one clan to find.</summary>
    public static SearchClanResponse search(SearchNameClanRequest request, Call call) => new() { clanList = [Clan(call)] };

    public static CreateClanResponse create(CreateClanRequest request, Call call) => new() { status = Status.E_CLAN_RESTRICT };

    public static ChangeClanInfoResponse change_info(ChangeClanInfoRequest request, Call call) =>
        new() { status = Status.E_CLAN_NOT_AUTHORITY };

    public static AddClanResponse add(AddClanRequest request, Call call) => new() { status = Status.E_CLAN_RESTRICT };
    public static CancelAddClanResponse cancel_approval(CancelAddClanRequest request, Call call) => new();
    public static CheckAddResponse check_add_request(CheckAddRequest request, Call call) => new();
    public static AddListClanResponse add_request_list(AddListClanRequest request, Call call) => new();
    public static AddApprovalClanResponse add_approval(AddApprovalClanRequest request, Call call) => new() { clanInfo = Clan(call) };
    public static DenialApprovalClanResponse denial_approval(DenialApprovalClanRequest request, Call call) => new();
    public static InviteClanResponse invitation(InviteClanRequest request, Call call) => new() { status = Status.E_CLAN_NOT_AFFILIATION };

    public static ExplusionClanResponse expulsion(ExplusionClanRequest request, Call call) =>
        new() { status = Status.E_CLAN_NOT_AUTHORITY };

    public static SetSubMasterResponse set_sub_leader(SetSubMasterRequest request, Call call) =>
        new() { status = Status.E_CLAN_NOT_AUTHORITY };

    public static LeaveClanResponse secession(LeaveClanRequest request, Call call) => new() { status = Status.E_CLAN_NOT_AFFILIATION };

    public static DonationItemListResponse donation_item_list(DonationItemListRequest request, Call call) =>
        new() { donationItemList = [new() { itemInfo = call.Item(Wallet.Money, 100), donationPoint = 1 }] };

    public static DonationResponse clan_donation(DonationRequest request, Call call) =>
        new() { clanInfo = Clan(call), beforeDonationLevel = 1 };

    public static ClanObjectListResponse clan_object_list(ClanObjectListRequest request, Call call) => new();
    public static ClanBgListResponse clan_bg_list(ClanBgListRequest request, Call call) => new();

    public static GetConnectServerInfoResponse sync_server_info(GetConnectServerInfoRequest request, Call call) =>
        new() { status = Status.E_CLAN_NOT_AFFILIATION };

    public static GetClanRoomInfoResponse room_info(GetClanRoomInfoRequest request, Call call) => new();
    public static SetClanObjectResponse set_object(SetClanObjectRequest request, Call call) => new();
    public static SetCommentClanObjectResponse set_object_comment(SetCommentClanObjectRequest request, Call call) => new();
    public static RemoveClanObjectResponse del_object(RemoveClanObjectRequest request, Call call) => new();
    public static AllRemoveHasObjectResponse all_del_object(AllRemoveHasObjectRequest request, Call call) => new();
}
