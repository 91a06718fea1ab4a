using Qov.Server;

namespace Qov.dtbattle.Bench;

/// <summary>
/// A new player who comes back each evening and does what a sensible player does, by the game's own requests.
/// Only the pictures are missing.
/// </summary>
/// <param name="minutes">How long he plays each evening; what a battle takes is counted as it was measured, at double speed.</param>
/// <param name="seed">His luck.</param>
/// <param name="begins">His first evening.</param>
sealed partial class SensiblePlayer(double minutes, int seed, DateTime? begins = null) : IDisposable
{
    const double SecondsATurn = 2.2, SecondsAround = 25, SecondsByHand = 45, MenuSeconds = 120;

    /// <summary>Film, lesson and the first stories.</summary>
    const double FirstSeconds = 600;

    const int Tea = 1001, Ticket = 3001, Token = 31, Gold = 20, Key = 2103;

    readonly PlayServer server = new(seed: seed, begins: begins);
    readonly Diary diary = new();
    int day, battles, lost, squares, evolved, awakened;
    double secondsLeft;

    UserInfo user = new();
    List<StatueInfo> statues = [];
    Dictionary<int, int> items = [];

    int Stones => user.stoneNum + user.stoneNumFree;

    public Diary Play(int evenings)
    {
        Console.WriteLine(Bench.Evening.Head);
        for (day = 1; day <= evenings; day++)
        {
            diary.Begin(day);
            Evening();
            server.Now = server.Now.Date.AddDays(1).AddHours(20);
        }
        return diary;
    }

    /// <summary>For somebody who plays on: he has heard all explanations.</summary>
    public void KeepIn(string data)
    {
        const int most = 100;
        server.Now = server.Now.AddDays(-1).AddMinutes(minutes); // the next evening hasn't begun
        server.Ask(new UpdateTutorialStepRequest { tutorialStep = [.. Enumerable.Repeat(BoolType.True, most)] });
        server.KeepIn(data);
    }

    public void Dispose() => server.Dispose();

    void Evening()
    {
        secondsLeft = minutes * 60 - MenuSeconds - (day == 1 ? FirstSeconds : 0);
        battles = lost = 0;
        lostToday.Clear();
        server.Login();
        server.Ask(new GetLoginBonusRequest());
        if (day == 1)
            foreach (string friend in new[] { PlayServer.Friend, "100000003", "100000005" })
                server.Ask(new SetFollowRequest { id = friend });
        if (day == 2)
            server.Ask(new AddClanRequest { clanId = 3 });
        Collect();
        if (day > 1)
        {
            Arena();
            Tower();
        }
        Quests();
        Collect();
        diary.End(new(day, cleared.Count, MainTeam().Average(static statue => statue.level), squares, evolved, awakened, statues.Count,
            user.vm, Stones, Has(Key), Has(Token), arenaPoints, arenaPlace, floors, battles, lost, (int)secondsLeft / 60, diary.NewToday));
    }

    void Look()
    {
        user = server.Ask(new UserInfoRequest()).userInfo!;
        statues = server.Ask(new StatueListRequest()).statueList;
        items = server.Ask(new ItemListRequest()).itemList.GroupBy(static item => item.itemId)
            .ToDictionary(static same => same.Key, static same => same.Sum(static item => (int)item.count));
    }

    int Has(int item) => item == Gold ? (int)user.vm : items.GetValueOrDefault(item);

    /// <summary>Gifts and trophies, the market, draws; and all of it into the team.</summary>
    void Collect()
    {
        server.Ask(new GetPresentAllRequest());
        server.Ask(new GetAllTrophyResult());
        Look();
        Market();
        Draw();
        Grow();
    }

    void Draw()
    {
        const int gasha = 1, ten = 50;
        Draws(GashaPlayCountType.One, GashaPlayType.Free);
        Look();
        while (Has(Ticket) > 0 && Draws(GashaPlayCountType.One, GashaPlayType.Ticket))
            Look();
        while (Stones >= ten && Draws(GashaPlayCountType.Multi, GashaPlayType.Normal))
            Look();

        bool Draws(GashaPlayCountType count, GashaPlayType type) =>
            server.Does(new GashPlayRequest { gashaId = gasha, countType = count, playType = type });
    }

    /// <summary>What the lantern market has for tokens: what is rare first, then food and tea, and money for the rest.</summary>
    void Market()
    {
        const string market = "lantern_market";
        const int shop = 101, forDoors = 25, plenty = 300_000;
        foreach (var goods in server.World.Goods.Where(static goods => goods.shopId == shop).OrderBy(static goods => Wish(goods.gives[0])))
            while (Has(Token) >= goods.price + forDoors && IsWanted(goods.gives[0])
                && server.Does(new EventShopBuyRequest { eventId = market, goodsId = goods.goodsId, count = 1 }))
                Look();

        bool IsWanted(Reward gives) => gives.dataId switch
        {
            "1001" => Has(Tea) < 3,
            "20" => Has(Gold) < plenty,
            "2002" => MainTeam().Exists(static statue => statue.level < statue.maxLevel),
            _ => true,
        };
        static int Wish(Reward gives) => gives.dataId switch { "3001" => 0, "2002" => 3, "1001" => 4, "20" => 5, _ => 1 };
    }
}
