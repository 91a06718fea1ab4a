/*
 * Answers the requests that make, find, move and look after an account. A new client asks
 * get_nonce for a nonce, signs it for create_user, and from then on calls login with the uuid it
 * was given. The class holds nothing but constants: what lasts lives in the player's record and in
 * the store, both reached through the Call. A login whose uuid is unknown gets a list of the
 * accounts on that device, and select then picks from the same list by position. Moving to another
 * device takes create_data_move_password on the old one and data_move on the new one.
 */
using System.Globalization;
using System.Security.Cryptography;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>Accounts and the player's own record.</summary>
public static class UserRules
{
    /// <summary>
    /// OnDevice returns at most offered accounts, so the last arm of the switch in login means
    /// exactly two. Raising offered would put every larger count under that same answer.
    /// </summary>
    const int offered = 2, mostNameLetters = 10, mostCommentLetters = 60, mostWrongPasswords = 5, passwordDays = 7;

    public static LoginResponse login(LoginRequest request, Call call)
    {
        // The session begins before the lookup, so an unknown uuid gets one as well.
        call.BeginSession(call.Uuid, request.backupId);
        if (call.Find(call.Uuid) is { } player)
        {
            // change_backup_id and data_move rewrite the device of an account. A client that still
            // sends another one is turned away here, before anything in the record has changed.
            if (player.device != request.backupId)
                return new() { existStatus = LoginResponeStatusPattern.Patter3 };
            player.Visit(call.Now);
            player.lastLogin = call.Now;
            // Teams are filled up first and cleared of misfits second, and the reply reads the
            // main team only after both, so that the client sees the result.
            if (player.CompleteTeams() is { } byHand) // he came before there were so many
                new TeamDesk(call, isPvp: false).CarryWhatIsFree(byHand);
            new TeamDesk(call, isPvp: false).TakeOffMisfits();
            call.SendWhoIsMissing();
            // takenBy is set once data_move has handed over the account, and is kept so that a
            // lost answer can be asked for again. A login with the new uuid shows that the answer
            // came. A transfer that nobody has taken stays, so its owner can play on while the
            // password is valid.
            if (player.transfer is { takenBy: not "" })
                player.transfer = null; // it has arrived
            return new() { teamInfo = call.Team(player.MainTeam), userInfoMini = call.UserInfoMini(player) };
        }
        var known = OnDevice(call, request.backupId);
        return new()
        {
            existStatus = known.Count switch
            {
                0 => LoginResponeStatusPattern.Patter5,
                1 => LoginResponeStatusPattern.Patter4,
                _ => LoginResponeStatusPattern.Patter2,
            },
            existUser = known.ConvertAll(call.UserInfoMini),
        };
    }

    /// <summary>
    /// The last played account comes first. login shows this list and select counts into it, so
    /// both must go through here to agree on the order.
    /// </summary>
    static List<Player> OnDevice(Call call, string device) =>
        [.. call.Store.OnDevice(device).OrderByDescending(static player => player.lastLogin).Take(offered)];

    public static GetNonceResponse get_nonce(GetNonceRequest request, Call call)
    {
        string nonce = Call.NewSecret();
        // create_user accepts only a nonce that the store knows, so it has to be stored before it
        // is sent.
        call.Store.AddNonce(nonce);
        call.HasChanged();
        return new() { nonce = nonce };
    }

    /// <summary>A nonce makes one account: asked again, because the answer got lost, it names the same.</summary>
    public static CreateUserResponse create_user(CreateUserRequest request, Call call)
    {
        if (call.Store.UserOfNonce(request.nonce) is not { } made)
            return new() { status = Status.E_NONCE_DELETE_DEFEATED };
        // The signature covers the nonce and a secret of the deployment, and is checked on a
        // repeated request too, before any account is named.
        if (request.signature != Signature.OfNewUser(request.nonce, Deployment.Current.userCreateSecret))
            return new() { status = Status.E_SIGNATURE_MISMATCH };
        // On the first request Find has no account for this nonce and a new one is made. UseNonce
        // then ties the nonce to the uuid, so the same request sent again finds that player.
        var player = call.Find(made) ?? NewPlayer(request, call);
        return new() { user_id = player.id, uuId = player.uuid };
    }

    static Player NewPlayer(CreateUserRequest request, Call call)
    {
        var player = new Player
        {
            uuid = Call.NewSecret(),
            id = NewId(call),
            device = request.backupId,
            name = "Keeper",
            lastLogin = call.Now,
            newsRead = call.Now,
        };
        foreach (var reward in call.World.Start)
            player.Give(reward);
        foreach (var gift in call.World.Gifts)
        {
            // The gift in the world's tables is shared by all new players. Writing uid and got
            // into it, and not into a copy, would change it for everyone.
            var own = gift.Copy<Gift>();
            own.uid = player.NewUid();
            own.got = call.Now;
            player.gifts.Add(own);
        }
        player.CompleteTeams();
        player.Count("logins");
        foreach (var other in call.World.Others.Where(static other => other.greets))
            player.followers.Add(new() { id = other.id, since = call.Now, isNew = 1 });
        call.Watch(player);
        // Without this tie a repeated create_user would make a second account.
        call.Store.UseNonce(request.nonce, player.uuid);
        return player;
    }

    static string NewId(Call call)
    {
        while (true)
        {
            // The lower bound leaves no id shorter than nine digits. An id that is taken is drawn
            // again, because data_move finds accounts by it.
            string id = call.World.Dice.Between(100_000_000, 1_000_000_000).ToString(CultureInfo.InvariantCulture);
            if (call.Store.FindById(id) is null)
                return id;
        }
    }

    /// <summary>
    /// data_num counts from 0 in the list that login offered. A number below 0 or past the end
    /// yields null, and so E_USER_ID.
    /// </summary>
    public static UserSelectResponse select(UserSelectRequest request, Call call) =>
        OnDevice(call, call.Device).ElementAtOrDefault(request.data_num) is { } player
            ? new() { user_id = player.id, uuid = player.uuid }
            : new() { status = Status.E_USER_ID };

    public static ChangeBackupIdResponse change_backup_id(ChangeBackupIdRequest request, Call call)
    {
        // The device comes from the call, not from the request. It is what login compares from now
        // on.
        call.Player.device = call.Device;
        return new() { user_id = call.Player.id, uuid = call.Player.uuid };
    }

    public static CreateDataMovePasswordResponse create_data_move_password(CreateDataMovePasswordRequest request, Call call)
    {
        // The letters i, l and o and the digits 0 and 1 are left out, as they are easily mixed up
        // when copied by hand.
        string password = RandomNumberGenerator.GetString("abcdefghjkmnpqrstuvwxyz23456789", 10);
        // Only the hash is kept, so the password can't be shown again. A new one replaces the old
        // transfer, with its count of failures.
        call.Player.transfer = new() { passwordHash = Hash(password, call.Player), until = call.Now.AddDays(passwordDays) };
        return new() { password = password };
    }

    /// <summary>
    /// The account goes on under a new secret, so that the old device is out. Asked again by the new one, it gets the same.
    /// </summary>
    public static DataMoveResponse data_move(DataMoveRequest request, Call call)
    {
        call.KeepsChanges = true; // wrong passwords are counted
        if (call.Store.FindById(request.user_id) is not { transfer: { } transfer } found)
            return new() { status = Status.E_MIGRATE_DATA_NOT_EXIST };
        if (found.uuid == call.Uuid)
            return new() { status = Status.E_THE_SAME_USER_ID };
        // This comes before the hash, so a password that is out of date or used up costs no
        // hashing. The fifth wrong try is still answered as wrong; after it even the right
        // password is refused.
        if (transfer.until < call.Now || transfer.failures >= mostWrongPasswords)
            return new() { status = Status.E_PASSWORD_EXPIRATION };
        var player = call.Watch(found);
        if (transfer.passwordHash != Hash(request.password, player))
        {
            transfer.failures++;
            return new() { status = Status.E_PASSWORD_WRONG };
        }
        // An empty takenBy means that the move is still to be done. The same device asking again
        // skips the block and gets the uuid made the first time; another device is refused.
        if (transfer.takenBy != request.backupId)
        {
            if (transfer.takenBy != "")
                return new() { status = Status.E_PASSWORD_EXPIRATION };
            transfer.takenBy = player.device = request.backupId;
            // The store must drop the account under its old uuid before the new one overwrites it,
            // as the old key is gone afterwards.
            call.Store.Remove(player.uuid);
            player.uuid = Call.NewSecret();
        }
        return new() { user_id = player.id, uuid = player.uuid };
    }

    /// <summary>
    /// The salt uses the id because data_move replaces the uuid: a hash over that would no longer
    /// match when the new device asks again. Changing the salt, the rounds or the length makes
    /// every password already given out useless.
    /// </summary>
    static string Hash(string password, Player player)
    {
        byte[] salt = System.Text.Encoding.UTF8.GetBytes("qov" + player.id);
        return Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(password, salt, 20_000, HashAlgorithmName.SHA256, 32));
    }

    /// <summary>
    /// New players have everything open; what they still have to see stands in the world's tables. So does what came after their
    /// last visit.
    /// </summary>
    public static TutorialStepResponse get_tutorial_step(TutorialStepRequest request, Call call)
    {
        const int flags = 200;
        var known = call.Player.tutorial;
        // The position in the list is the tutorial's number. With 150 known flags, numbers 150 to
        // 199 are added; with more than 200, Math.Max keeps the count at 0, since Range throws on
        // a negative one.
        var newer = Enumerable.Range(known.Count, Math.Max(0, flags - known.Count))
            .Select(id => call.World.Tutorials.Contains(id) ? BoolType.False : BoolType.True);
        return new() { tutorialStep = [.. known, .. newer] };
    }

    public static UpdateTutorialStepResponse tutorial(UpdateTutorialStepRequest request, Call call)
    {
        // The client's list replaces the stored one whole. If it is short, get_tutorial_step fills
        // up the rest.
        call.Player.tutorial = request.tutorialStep;
        return new();
    }

    public static UserInfoResponse user_info(UserInfoRequest request, Call call)
    {
        ClanRules.AnswerApplication(call);
        call.Raid(); // those who were called may have shown him out: their thanks are in the post before the player looks there
        return new() { userInfo = call.UserInfo(), backgroundId = call.OwnClan?.background ?? Clan.FirstBackground };
    }

    public static UserInfoMiniResponse user_info_mini(UserInfoMiniRequest request, Call call)
    {
        // An empty id asks for the player himself.
        string id = request.id == "" ? call.Player.id : request.id;
        if (call.FindUser(id) is not { } found)
            return new() { status = Status.E_USER_ID };
        found.followStatus = FollowRules.StatusOf(id, call);
        return new() { userInfoMini = found };
    }

    public static UpdateUserNameResponse update_username(UpdateUserNameRequest request, Call call)
    {
        if (CheckText(request.username, 1, mostNameLetters) is var no and not Status.E_OK)
            return new() { status = no };
        call.Player.name = request.username;
        return new() { userInfo = call.UserInfo() };
    }

    public static UpdateCommentResponse update_comment(UpdateCommentRequest request, Call call)
    {
        if (CheckText(request.comment, 0, mostCommentLetters) is var no and not Status.E_OK)
            return new() { status = no };
        call.Player.comment = request.comment;
        return new() { userInfo = call.UserInfo() };
    }

    /// <summary>
    /// The lower limit ignores blanks at the ends, the upper one counts them: three spaces are too
    /// short for a name, and ten letters with a space after them too long. Line breaks count as
    /// control characters. With a least of 0 the text may be empty.
    /// </summary>
    internal static Status CheckText(string text, int least, int most)
    {
        if (text.Trim().Length < least)
            return Status.E_STRLEN_LLIMIT;
        if (text.Length > most)
            return Status.E_STRLEN_ULIMIT;
        return text.Any(char.IsControl) ? Status.E_CHAR_TYPE : Status.E_OK;
    }

    /// <summary>One stone or one item brings a whole bar, up to two.</summary>
    public static RecoverStaminaResponse recover_stamina(RecoverStaminaRequest request, Call call)
    {
        const int item = 1001;
        var (player, seconds, max) = (call.Player, call.World.Config.apOneRecoveryTime, Shapes.StaminaMax(call.Player.rank));
        // With a max of 50 and 30 now, 70 are left and the whole 50 are added, which makes 80. At
        // 80 only 20 fit, and at 100 the request is refused before anything is paid.
        int left = 2 * max - player.stamina.Now(max, seconds, call.Utc);
        if (left <= 0)
            return new() { status = Status.E_STAMINAPT_FULL };
        if (!player.Pay(request.payType, item, 1))
            return new() { status = request.payType == PayType.Item ? Status.E_ITEM_LACK : Status.E_STONE_LACK };
        player.stamina.Add(Math.Min(left, max), seconds, call.Utc);
        return new() { userInfo = call.UserInfo() };
    }

    public static RecoveryBattlePointResponse recover_battle_point(RecoveryBattlePointRequest request, Call call)
    {
        var (player, seconds) = (call.Player, call.World.Config.bpOneRecoveryTime);
        // Unlike stamina, this fills up to the maximum and not beyond, so one payment brings all
        // that is missing.
        int missing = Shapes.BattlePointMax - player.battlePoints.Now(Shapes.BattlePointMax, seconds, call.Utc);
        if (missing <= 0)
            return new() { status = Status.E_BATTLE_POINT_FULL };
        bool byItem = request.payType == (int)PayType.Item;
        // The client chooses the item here, so its type must be checked before it is spent. An id
        // that the tables don't have gives null and is refused too.
        if (byItem && call.World.Items.GetValueOrDefault(request.itemId)?.type != ItemType.ENERGY_RECOVER_ADDITION)
            return new() { status = Status.E_ITEM_LACK };
        if (!player.Pay(byItem ? PayType.Item : PayType.Free, request.itemId, 1))
            return new() { status = byItem ? Status.E_ITEM_LACK : Status.E_STONE_LACK };
        player.battlePoints.Add(missing, seconds, call.Utc);
        return new() { userInfo = call.UserInfo(), itemList = ItemRules.ForBattlePoints(call) };
    }

    /// <summary>Each campaign gives once a day. Asked again on the same day it only tells how far the player is.</summary>
    public static GetLoginBonusResponse get_loginbonus(GetLoginBonusRequest request, Call call) =>
        new() { loginBonusInfo = [.. call.World.Bonuses.Select(bonus => Today(bonus, call))] };

    static LoginBonusInfo Today(LoginBonusInfo campaign, Call call)
    {
        var days = call.World.BonusDays.Where(day => day.loginBonusId == campaign.loginBonusId).ToList();
        // The campaign belongs to the world's tables, and the reply writes this player's days into
        // it, hence the copy.
        var bonus = campaign.Copy<LoginBonusInfo>();
        bonus.loginBonusList = days.ConvertAll(day => new LoginBonus { day = day.day, dataList = Lines(day) });

        var progress = call.Player.bonuses.Find(known => known.loginBonusId == campaign.loginBonusId);
        if (progress is null)
            call.Player.bonuses.Add(progress = new() { loginBonusId = campaign.loginBonusId });
        // The && binds first: either today's bonus is already given, or a campaign that doesn't
        // loop has reached its last day. The reply then has the list of days but no
        // getLoginBonusInfo.
        if (progress.last.Date == call.Now.Date || campaign.loopFlg == BoolType.False && progress.day == days.Count)
            return bonus;
        progress.last = call.Now;
        // Days count from 1 and 0 means none yet. With seven days, 0 becomes 1, 6 becomes 7, and 7
        // becomes 1 again.
        progress.day = progress.day % days.Count + 1;
        // This picks by position, not by the number in the row, so the rows of a campaign must
        // stand in the order of their days.
        var today = days[progress.day - 1];
        foreach (var reward in today.gives)
            call.Player.Give(reward);
        bonus.getLoginBonusInfo = new() { day = progress.day, dataList = Lines(today) };
        return bonus;

        List<BonusInfo> Lines(BonusDay day) => day.gives.ConvertAll(reward => new BonusInfo
        {
            dataType = reward.dataType,
            dataId = reward.dataId,
            name = call.NameOf(reward.dataType, reward.dataId),
            count = reward.count,
        });
    }
}
