/*
 * Pairs each clan request with its answer: the request class hands its path to RequestParam and
 * names the response class as type argument. The fields are what is sent or brought. Lists and
 * texts start empty, while a ClanInfo is null until one comes and must be checked. The three
 * searches share one path and one answer and differ by their fields alone. SetClanObjectRequest
 * and SetClanObjectResponse also exist in Qov.Socket as other classes, so the namespace decides
 * which is meant.
 */
namespace Qov;

/// <summary>One clan's record.</summary>
public partial class GetClanInfoRequest() : RequestParam<GetClanInfoResponse>("/clan/info") { public int clanId; }

public partial class GetClanInfoResponse : ResponseParamBase { public ClanInfo? clanInfo; }

/// <summary>A clan proposed to a player without one.</summary>
public partial class GetRecommendClanRequest() : RequestParam<GetRecommendClanResponse>("/clan/recommend");

public partial class GetRecommendClanResponse : ResponseParamBase { public ClanInfo? clanInfo; }

/// <summary>Find a clan by id.</summary>
public partial class SearchIDClanRequest() : RequestParam<SearchClanResponse>("/clan/search") { public int clanId; }

public partial class SearchClanResponse : ResponseParamBase { public List<ClanInfo> clanList = []; }

/// <summary>Find clans by name (same path).</summary>
public partial class SearchNameClanRequest() : RequestParam<SearchClanResponse>("/clan/search") { public string clanName = ""; }

/// <summary>Find clans by their settings (same path).</summary>
public partial class SearchPolicyClanRequest() : RequestParam<SearchClanResponse>("/clan/search")
{
    /// <summary>
    /// These carry the same names as in ClanInfo. Each starts at 0, so a criterion left alone can't
    /// be told from a chosen 0.
    /// </summary>
    public int policy, activityTime, approval;
}

/// <summary>Found a clan.</summary>
public partial class CreateClanRequest() : RequestParam<CreateClanResponse>("/clan/create")
{
    /// <summary>
    /// No id goes along: the new clan's number comes back in CreateClanResponse.
    /// </summary>
    public string clanName = "";
    /// <summary>
    /// The same three numbers by which SearchPolicyClanRequest looks for clans.
    /// </summary>
    public int policy, activityTime, approval;
    /// <summary>
    /// The emblem should be a name that ClanInfo.IsEmblem accepts, since it becomes a file's name:
    /// 13 characters, made of ce_, four digits and .bytes, such as ce_0012.bytes.
    /// </summary>
    public string emblem = "", comment = "";
}

public partial class CreateClanResponse : ResponseParamBase { public int clanId; }

/// <summary>Change the clan's settings.</summary>
public partial class ChangeClanInfoRequest() : RequestParam<ChangeClanInfoResponse>("/clan/change_info")
{
    /// <summary>
    /// All six settings of CreateClanRequest are here again. One left alone is empty or 0 and not
    /// the clan's present value, so start from the ClanInfo at hand.
    /// </summary>
    public string clanName = "";
    public int policy, activityTime, approval;
    public string emblem = "", comment = "";
}

public partial class ChangeClanInfoResponse : ResponseParamBase { public ClanInfo? clanInfo; }

/// <summary>Apply to (or join) a clan.</summary>
public partial class AddClanRequest() : RequestParam<AddClanResponse>("/clan/add") { public int clanId; }

public partial class AddClanResponse : ResponseParamBase { public int addStatus; }

/// <summary>Withdraw the player's application.</summary>
public partial class CancelAddClanRequest() : RequestParam<CancelAddClanResponse>("/clan/cancel_approval");

public partial class CancelAddClanResponse : ResponseParamBase;

/// <summary>Whether applications are waiting.</summary>
public partial class CheckAddRequest() : RequestParam<CheckAddResponse>("/clan/check_add_request");

public partial class CheckAddResponse : ResponseParamBase { public bool requestFlg; }

/// <summary>The applicants.</summary>
public partial class AddListClanRequest() : RequestParam<AddListClanResponse>("/clan/add_request_list");

public partial class AddListClanResponse : ResponseParamBase { public List<UserInfoClan> requestList = []; }

/// <summary>Accept an applicant by user id.</summary>
public partial class AddApprovalClanRequest() : RequestParam<AddApprovalClanResponse>("/clan/add_approval") { public string id = ""; }

public partial class AddApprovalClanResponse : ResponseParamBase
{
    /// <summary>
    /// The applicants and the clan come in one answer, so neither AddListClanRequest nor
    /// GetClanInfoRequest has to follow for them.
    /// </summary>
    public List<UserInfoClan> requestList = [];
    public ClanInfo? clanInfo;
}

/// <summary>Refuse an applicant.</summary>
public partial class DenialApprovalClanRequest() : RequestParam<DenialApprovalClanResponse>("/clan/denial_approval")
{
    /// <summary>
    /// A player's id is text, as in UserInfoClan, while a clan's is a number.
    /// </summary>
    public string id = "";
}

public partial class DenialApprovalClanResponse : ResponseParamBase { public List<UserInfoClan> requestList = []; }

/// <summary>Invite a player.</summary>
public partial class InviteClanRequest() : RequestParam<InviteClanResponse>("/clan/invitation") { public string id = ""; }

public partial class InviteClanResponse : ResponseParamBase;

/// <summary>Expel a member.</summary>
public partial class ExplusionClanRequest() : RequestParam<ExplusionClanResponse>("/clan/expulsion") { public string id = ""; }

public partial class ExplusionClanResponse : ResponseParamBase { public ClanInfo? clanInfo; }

/// <summary>Make a member a sub-leader.</summary>
public partial class SetSubMasterRequest() : RequestParam<SetSubMasterResponse>("/clan/set_sub_leader") { public string id = ""; }

public partial class SetSubMasterResponse : ResponseParamBase { public ClanInfo? clanInfo; }

/// <summary>Leave the clan.</summary>
public partial class LeaveClanRequest() : RequestParam<LeaveClanResponse>("/clan/secession");

public partial class LeaveClanResponse : ResponseParamBase;

/// <summary>Items that can be donated and their points.</summary>
public partial class DonationItemListRequest() : RequestParam<DonationItemListResponse>("/clan/donation_item_list");

public partial class DonationItemListResponse : ResponseParamBase { public List<DonationItemInfo> donationItemList = []; }

/// <summary>Donate items to the clan.</summary>
public partial class DonationRequest() : RequestParam<DonationResponse>("/clan/clan_donation") { public List<DonationItem> itemList = []; }

public partial class DonationResponse : ResponseParamBase
{
    /// <summary>
    /// The state before the gift. Held against clanLevel in clanInfo it shows the rise: 3 here and
    /// 5 there are two levels, so don't count on a single step.
    /// </summary>
    public int beforeDonationLevel, beforeDonationPoint;
    /// <summary>
    /// Null until it comes; without it the two numbers above have nothing to be compared with.
    /// </summary>
    public ClanInfo? clanInfo;
    /// <summary>
    /// Starts empty, so a donation that brings no items needs no case of its own.
    /// </summary>
    public List<ItemSetInfo> getSetItem = [];
}

/// <summary>Town objects the clan owns.</summary>
public partial class ClanObjectListRequest() : RequestParam<ClanObjectListResponse>("/clan/clan_object_list");

public partial class ClanObjectListResponse : ResponseParamBase { public List<int> clanObjectIdList = []; }

/// <summary>Town backgrounds the clan owns.</summary>
public partial class ClanBgListRequest() : RequestParam<ClanBgListResponse>("/clan/clan_bg_list");

public partial class ClanBgListResponse : ResponseParamBase { public List<int> clanBgIdList = []; }

/// <summary>Address, port and scrambling key of the clan's socket.</summary>
public partial class GetConnectServerInfoRequest() : RequestParam<GetConnectServerInfoResponse>("/clan/sync_server_info")
{
    public int clanId;
}

public partial class GetConnectServerInfoResponse : ResponseParamBase
{
    /// <summary>
    /// The way to the clan's channel begins here: this answer gives the address, a connection is
    /// opened to it, and LoginRequest has to be the first message there.
    /// </summary>
    public string ipAddress = "";
    /// <summary>
    /// 0 until the answer fills it in, which is no port to connect to.
    /// </summary>
    public int port;
    /// <summary>
    /// Comes as text and belongs to the address and port of the same answer, so take all three
    /// together.
    /// </summary>
    public string crypt_key = "";
}

/// <summary>Objects placed in the town (no sender).</summary>
public partial class GetClanRoomInfoRequest() : RequestParam<GetClanRoomInfoResponse>("/clan/room_info") { public int clanId; }

public partial class GetClanRoomInfoResponse : ResponseParamBase { public List<ObjInfo> objList = []; }

/// <summary>Place an object (no sender).</summary>
public partial class SetClanObjectRequest() : RequestParam<SetClanObjectResponse>("/clan/set_object") { public ObjInfo? objInfo; }

public partial class SetClanObjectResponse : ResponseParamBase { public List<ObjInfo> objList = []; }

/// <summary>Comment a placed object (no sender).</summary>
public partial class SetCommentClanObjectRequest() : RequestParam<SetCommentClanObjectResponse>("/clan/set_object_comment")
{
    /// <summary>
    /// Picks the placed object, as in RemoveClanObjectRequest. It is ObjInfo's objuId and not its
    /// objId; both are plain numbers, so the compiler won't notice if they are swapped.
    /// </summary>
    public int objuId;
    public string comment = "";
}

public partial class SetCommentClanObjectResponse : ResponseParamBase { public List<ObjInfo> objList = []; }

/// <summary>Remove a placed object (no sender).</summary>
public partial class RemoveClanObjectRequest() : RequestParam<RemoveClanObjectResponse>("/clan/del_object") { public int objuId; }

public partial class RemoveClanObjectResponse : ResponseParamBase { public List<ObjInfo> objList = []; }

/// <summary>Remove every placed object (no sender).</summary>
public partial class AllRemoveHasObjectRequest() : RequestParam<AllRemoveHasObjectResponse>("/clan/all_del_object");

public partial class AllRemoveHasObjectResponse : ResponseParamBase { public List<ObjInfo> objList = []; }
