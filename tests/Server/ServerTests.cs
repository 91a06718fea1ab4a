/*
 * Runs the server's operations as a player's device would: accounts and sessions, purchases,
 * bonuses, stamina, gifts and downloads. Each test case has its own TestServer, and one or more
 * Callers send it requests and keep the uuid and session that later requests depend on. Tests set
 * server.Now to let time pass and call Restart to see what outlasts a running server. Passing
 * lost: true to Ask plays an answer that never arrived, after which the same request is sent
 * again.
 */
using System.Security.Cryptography;
using System.Text;
using Qov.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class ServerTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>Whatever a screen asks, it gets an answer that is meant for it.</summary>
    [Fact]
    public void EveryOperationAnswers()
    {
        var caller = new Caller(server).Begin();
        // Found by reflection, so a new request class is tested without being entered here. It
        // needs a constructor without parameters for Activator.
        var requests = typeof(RequestParamBase).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(RequestParamBase)) && !type.IsAbstract).ToList();
        List<string> wrong = [];
        // One player sends them all, so each request meets whatever the earlier ones have left
        // behind. The two left out are those that hand out a uuid to a new or moving player; other
        // tests cover them.
        foreach (var type in requests.Where(static type => type != typeof(CreateUserRequest) && type != typeof(DataMoveRequest)))
        {
            string uuid = caller.Uuid;
            // Dynamic lets Ask see the real type of the request, which is known only at run time.
            // The casts to object below keep the calls of Set out of that late binding.
            dynamic request = Activator.CreateInstance(type)!;
            Set(type, (object)request, "id", "100000001");
            Set(type, (object)request, "stageId", "STAGE_01_01_01");
            Set(type, (object)request, "gashaId", 1);
            Set(type, (object)request, "statueuId", 1);
            Set(type, (object)request, "minduId", 4);
            Set(type, (object)request, "minduIdBase", 4);
            Set(type, (object)request, "username", "Ann");
            Set(type, (object)request, "teamNum", 1);
            Set(type, (object)request, "leaderstatueuId", 1);
            Set(type, (object)request, "statueSeq", 1);
            Set(type, (object)request, "equipSeq", 1);
            if (type == typeof(LoginRequest))
                Set(type, (object)request, "backupId", "device-1");
            ResponseParamBase reply = caller.Ask(request);
            // Wrong replies are gathered with their names, so that one run shows all of them and
            // not just the first.
            if (!IsGameErrorCode(reply.status))
                wrong.Add($"{request.ApiName} {reply.status}");
        }
        Assert.Empty(wrong);
    }

    /// <summary>
    /// Fills a public field only if it exists and has exactly the type of the value: an int named
    /// id is left alone when the value is a string. So the same list of values can be offered to
    /// every request.
    /// </summary>
    static void Set(Type type, object request, string field, object value)
    {
        if (type.GetField(field) is { } found && found.FieldType == value.GetType())
            found.SetValue(request, value);
    }

    [Fact]
    public void WhatIsAskedTwiceHappensOnce()
    {
        var caller = new Caller(server);
        string nonce = caller.Ask(new GetNonceRequest()).nonce;
        // Both requests carry the same nonce, and the second must find the account that the first
        // one made, not make another.
        string first = caller.Ask(Caller.NewUser(nonce, "device-1"), lost: true).uuId;
        caller.Uuid = caller.Ask(Caller.NewUser(nonce, "device-1")).uuId;
        Assert.Equal(first, caller.Uuid);
        caller.Login();

        // Two pieces cost 10 stones together. The first purchase and its repetition both report
        // 40, so only one was charged; the third is a purchase of its own and leaves 30.
        var buy = new ShopBuyRequest { shopId = 2, goodsId = 1, count = 2 };
        var lost = caller.Ask(buy, lost: true);
        server.Restart(); // the answer outlives the server
        var again = caller.Ask(buy);
        Assert.Equal((40, 40), (lost.userInfo!.GetStoneNum(), again.userInfo!.GetStoneNum()));
        Assert.Equal(30, caller.Ask(buy).userInfo!.GetStoneNum()); // a new wish
    }

    [Fact]
    public void ASessionEndsWhenTheNextOneIsUsed()
    {
        var caller = new Caller(server).Begin();
        string old = caller.Session;
        // The first request still goes out under the old session, the second under the one the
        // caller holds by then. After both, the old one is refused.
        caller.Ask(new UpdateCommentRequest { comment = "a" });
        caller.Ask(new UpdateCommentRequest { comment = "b" });
        caller.Session = old;
        Assert.Equal(Status.E_SESSION_NG, caller.Ask(new UserInfoRequest()).status);
        // Knowing the uuid is not enough: a caller who never logged in has no session and is
        // refused too.
        Assert.Equal(Status.E_SESSION_NG, new Caller(server) { Uuid = caller.Uuid }.Ask(new UserInfoRequest()).status);
    }

    [Fact]
    public void AnAccountMovesByItsPassword()
    {
        var old = new Caller(server).Begin();
        // The id must be read before the move, as it is what the player types in on the other
        // device together with the password.
        string id = old.Login().userInfoMini!.id, password = old.Ask(new CreateDataMovePasswordRequest()).password;
        old.Login(); // the player goes on until he changes
        var other = new Caller(server, "device-2");

        Assert.Equal(Status.E_PASSWORD_WRONG, other.Ask(new DataMoveRequest
        {
            user_id = id, password = "x",
            backupId = "device-2"
        }).status);
        // The same object is sent three times. The second sending, after a lost answer, gets the
        // same uuid again; the third comes from another device and finds nothing left to move.
        var move = new DataMoveRequest { user_id = id, password = password, backupId = "device-2" };
        string lost = other.Ask(move, lost: true).uuid;
        other.Uuid = other.Ask(move).uuid;

        Assert.Equal(lost, other.Uuid);
        Assert.Equal(id, other.Login().userInfoMini!.id);
        Assert.Equal(Status.E_MIGRATE_DATA_NOT_EXIST, new Caller(server, "device-3").Ask(move).status);
        // The old device is told that its data have moved, both in the middle of a session and at
        // its next login, while the id stays with the player.
        Assert.Equal(Status.E_SESSION_DATAMOVED, old.Ask(new UserInfoRequest()).status);
        Assert.Equal(LoginResponeStatusPattern.Patter5, old.Login().existStatus);
    }

    [Fact]
    public void WrongPasswordsRunOut()
    {
        var player = new Caller(server).Begin();
        string id = player.Login().userInfoMini!.id, password = player.Ask(new CreateDataMovePasswordRequest()).password;
        var thief = new Caller(server, "device-2");
        // Five wrong tries, each with a different password, are still answered as wrong. The sixth
        // brings the right password and is refused all the same, because the tries have used it
        // up.
        for (int i = 0; i < 5; i++)
            Assert.Equal(Status.E_PASSWORD_WRONG, thief.Ask(new DataMoveRequest
            {
                user_id = id, password = $"{i}",
                backupId = "device-2"
            }).status);
        Assert.Equal(Status.E_PASSWORD_EXPIRATION, thief.Ask(new DataMoveRequest
        {
            user_id = id, password = password,
            backupId = "device-2"
        }).status);
    }

    /// <summary>The device is known, the save data are not: the player chooses; or they come from another device.</summary>
    [Fact]
    public void AccountsAreFoundByTheirDevice()
    {
        string first = new Caller(server).Begin().Uuid;
        // The hour between the two accounts gives them an order: entry 0 of the offer is the later
        // one.
        server.Now = server.Now.AddHours(1);
        string second = new Caller(server).Begin().Uuid;

        // This caller has the device but no uuid, so the login can only offer the two accounts
        // made there.
        var lost = new Caller(server);
        var offer = lost.Login();
        Assert.Equal((LoginResponeStatusPattern.Patter2, 2), (offer.existStatus, offer.existUser.Count));
        Assert.Equal(second, lost.Ask(new UserSelectRequest { data_num = 0 }).uuid);

        // Here the uuid is known but belongs to another device. ChangeBackupIdRequest ties the
        // account to the new one, and the next login is an ordinary one.
        var moved = new Caller(server, "device-2") { Uuid = first };
        Assert.Equal(LoginResponeStatusPattern.Patter3, moved.Login().existStatus);
        Assert.Equal(first, moved.Ask(new ChangeBackupIdRequest()).uuid);
        Assert.Equal(LoginResponeStatusPattern.Patter1, moved.Login().existStatus);
    }

    [Fact]
    public void ReceiptsAreCheckedAndCreditedOnce()
    {
        var caller = new Caller(server).Begin();
        string key = caller.Ask(new ProductListRequest()).key;
        const string json = """{"orderId":"TEST.1","productId":"qov.stones.55.600"}""";
        // The signature is the HMAC-SHA256 of the receipt's text in Base64, under the key that
        // came with the product list. It covers the exact text, so the JSON must be sent just as
        // it was signed.
        string sign(string text) => Convert.ToBase64String(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(text)));

        // A signature made for another text is refused, and the refusal must not use up the order:
        // the same receipt is credited right after.
        Assert.Equal(Status.E_SHOP_INVALID_TRANSACTION_ID, caller.Ask(new BuyCompleteRequest
        {
            purchaseData = json,
            signature = sign("other")
        }).status);
        var credited = caller.Ask(new BuyCompleteRequest { purchaseData = json, signature = sign(json) });
        // The 55 stones and the price of 600 are the ones named in the product id.
        Assert.Equal((Status.E_OK, 55, 600), (credited.status, credited.userInfo!.stoneNum, credited.pay));
        caller.Login(); // a restart, which forgets that the receipt was sent
        Assert.Equal(Status.E_SHOP_ALRAEDY_BUY, caller.Ask(new BuyCompleteRequest { purchaseData = json, signature = sign(json) }).status);
        Assert.Single(caller.Ask(new BuyListRequest()).buyDateList);
    }

    /// <summary>The week's bonus comes once a day and begins anew after its last day; the other one comes once.</summary>
    [Fact]
    public void LoginBonusesComeOnceADay()
    {
        var caller = new Caller(server).Begin();
        List<int?[]> days = [];
        // Eight days, one more than the week has, to see it begin again. The clock moves on only
        // after the day's checks.
        for (int day = 0; day < 8; day++, server.Now = server.Now.AddDays(1))
        {
            caller.Login();
            // One entry for each bonus, with null where there is nothing to hand out today. The
            // second request of the same day must then find nothing to show.
            days.Add([.. caller.Ask(new GetLoginBonusRequest()).loginBonusInfo.Select(static bonus => bonus.getLoginBonusInfo?.day)]);
            Assert.False(caller.Ask(new GetLoginBonusRequest()).HasShowLoginBonusInfo);
        }
        Assert.Equal([[1, 1], [2, null], [3, null], [4, null], [5, null], [6, null], [7, null], [1, null]], days);
    }

    /// <summary>Nobody has to leave the museum for the new day, nor for the same month of the next year.</summary>
    [Theory]
    [InlineData(1, 0, 2)]
    [InlineData(0, 1, 1)]
    public void TheDayTurnsWhileThePlayerIsThere(int days, int years, int visitsInMonth)
    {
        var caller = new Caller(server).Begin();
        caller.Ask(new ShopBuyRequest { shopId = 2, goodsId = 1, count = 1 });
        Assert.Equal((1, 1), (CountOf("day_3"), CountOf("month_1")));
        // No login follows. A day later the daily trophy is back at 0 and the month counts 2
        // visits; a year later the month starts over at 1, though its number is the same.
        server.Now = server.Now.AddDays(days).AddYears(years);
        Assert.Equal((0, visitsInMonth), (CountOf("day_3"), CountOf("month_1")));

        // Single also fails if the trophy is missing or listed twice.
        int CountOf(string trophy) => caller.Ask(new TrophyListRequest()).trophyList.Single(known => known.achievementId == trophy).count;
    }

    [Fact]
    public void StaminaIsSpentAndComesBack()
    {
        // At rank 3 a stage costs no stamina and the reply says so with apUnlimitedFlg; from rank
        // 4 on this test expects it to cost 5.
        var caller = new Caller(server).Begin().Change(static player => player.rank = 3); // the last of a newcomer
        var start = new VorlanStartRequest { stageId = "STAGE_01_01_01", teamNo = 1 };
        var newcomer = caller.Ask(start).userInfo!;
        Assert.Equal((102, BoolType.True), (newcomer.staminaPt, newcomer.apUnlimitedFlg));
        caller.Change(static player => player.rank = 4);
        const int full = 103, max = 2 * full;
        Assert.Equal(full - 5, caller.Ask(start).userInfo!.staminaPt);
        // One point comes back after 300 seconds. At 299 there is still none, and one second later
        // 98 has become 99.
        server.Now = server.Now.AddSeconds(299);
        Assert.Equal(full - 5, caller.Ask(new UserInfoRequest()).userInfo!.staminaPt);
        server.Now = server.Now.AddSeconds(1);
        Assert.Equal(full - 4, caller.Ask(new UserInfoRequest()).userInfo!.staminaPt);
        (server.Now, server.Zone) = (server.Now.AddHours(-1), server.Zone.Add(TimeSpan.FromHours(-1))); // summer time ends
        Assert.Equal(full - 4, caller.Ask(new UserInfoRequest()).userInfo!.staminaPt);
        // An item adds a whole bar: 99 + 103 = 202, which is 4 below the limit of 206. The next
        // one would lead from 197 to 300 and is cut off at 206.
        Assert.Equal(max - 4, caller.Ask(new RecoverStaminaRequest { payType = PayType.Item }).userInfo!.staminaPt);
        Assert.Equal(max - 9, caller.Ask(start).userInfo!.staminaPt);
        Assert.Equal(max, caller.Ask(new RecoverStaminaRequest { payType = PayType.Item }).userInfo!.staminaPt); // two bars are the most
        // 206 / 5 gives 41 starts. After 40 of them 6 points are left, which pay for one more; the
        // rest of the 50 tries are refused.
        Assert.Equal(max / 5, Enumerable.Range(0, 50).Count(_ => caller.Ask(start).status == Status.E_OK)); // the last six are enough
    }

    [Theory]
    [InlineData(3)]
    [InlineData(365 * 24)]
    public void AClockThatWasAheadCostsNothing(int hours)
    {
        // The account is made and stamina is spent while the clock is ahead. Once the clock is put
        // right, those times lie in the future, by three hours or by a year, and must neither take
        // stamina away nor fill it up.
        server.Now = server.Now.AddHours(hours);
        var caller = new Caller(server).Begin().Change(static player => player.rank = 4);
        int left = caller.Ask(new VorlanStartRequest { stageId = "STAGE_01_01_01", teamNo = 1 }).userInfo!.staminaPt;
        server.Now = server.Now.AddHours(-hours);
        Assert.Equal(left, caller.Ask(new UserInfoRequest()).userInfo!.staminaPt);
    }

    [Fact]
    public void GiftsAreTakenOnce()
    {
        var caller = new Caller(server).Begin();
        // A new player already has gifts waiting, or there would be no first one to take below.
        int waiting = caller.Ask(new GetMenuNotifyRequest()).unopenedPresent;
        var first = caller.Ask(new PresentListRequest { prevNum = 1 }).presentList[0];
        Assert.Equal(Status.E_OK, caller.Ask(new GetPresentRequest { presentuId = first.presentuId }).status);
        Assert.Equal(Status.E_PRESENT_ALREADY_GET, caller.Ask(new GetPresentRequest { presentuId = first.presentuId }).status);

        var rest = caller.Ask(new GetPresentAllRequest());
        // One was taken by itself, so the rest is one fewer than at the start. The list of
        // received gifts then holds them all, however they were taken.
        Assert.Equal((waiting - 1, 0, GiftRecieveType.All), (rest.getPresentList.Count, rest.allPresentNum, rest.recieveFlg));
        Assert.Equal(waiting, caller.Ask(new PresentListRequest { prevNum = 1, receivedFlag = PresentListType.Received }).allPresentNum);
    }

    [Fact]
    public async Task FilesAreServedAndNothingElse()
    {
        // The name has a space, so the address the server gives out must be escaped properly to
        // lead back to the file.
        File.WriteAllBytes(Path.Combine(server.Options.DataFolder, "a b.bytes"), new byte[50_000]);
        var caller = new Caller(server).Begin();
        using var http = new HttpClient();
        Assert.Equal(50_000, (await http.GetByteArrayAsync(Address(), TestContext.Current.CancellationToken)).Length);
        // The slashes are written as %2F because HttpClient would resolve a plain ../ itself, and
        // the server would never see it.
        foreach (string path in (string[])["/data/none", "/data/..%2Fserver.db", "/data/%2Fetc%2Fpasswd", "/..%2F..%2Fconfig.csv",
            "/pages"])
            Assert.Equal(404, (int)(await http.GetAsync(server.Address + path, TestContext.Current.CancellationToken)).StatusCode);
        Assert.Contains("<h1>", await http.GetStringAsync(server.Address + "/information/terms_a.html",
            TestContext.Current.CancellationToken));

        // At 250,000 bytes a second the 50,000 bytes take about 200 ms. The lower bound of 150
        // leaves room for a coarse clock, the upper one for a slow machine.
        server.Restart(static options => options with { DownloadSpeed = 250_000 });
        // Asked for before the time is taken, so that only the download itself is measured.
        string address = Address();
        long start = Environment.TickCount64;
        await http.GetByteArrayAsync(address, TestContext.Current.CancellationToken);
        Assert.InRange(Environment.TickCount64 - start, 150, 5000);

        // One name must bring exactly one address. It is asked for again after the restart, with
        // the session from before.
        string Address() => Assert.Single(caller.Ask(new GetFileDataRequest { filename = ["android/data/a b.bytes"] }).url);
    }
}
