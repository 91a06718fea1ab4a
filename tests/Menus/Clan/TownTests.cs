using Qov.Socket;

namespace Qov.Tests.Clans;

public class TownTests : ClanTest
{
    readonly CharacterMessageHandler town = new();
    readonly ClanMessageCompiler compiler = new();

    public TownTests()
    {
        Clan.Setup();
        compiler.Setup();
    }

    void Come(string id, float x) =>
        compiler.Receive(new(new LoginNotify { status = 10000, member = [new() { user_id = id, user_name = id, x = x }] }));

    void Walk(string id, float x) => compiler.Receive(new(new CharMoveNotify { status = 10000, user_id = id, x = x }));

    string Present
    {
        get
        {
            town.Processing(compiler);
            town.CharacterManagerInstance.Update();
            return string.Join(' ', town.CharacterManagerInstance.MemberInfoList
                .Select(member => $"{(member.isOwner ? "self" : member.userId)}:{member.position.X}"));
        }
    }

    /// <summary>Messages may come late, twice, and for somebody who has gone.</summary>
    [Fact]
    public void TheTownShowsWhoIsThereAndWhereHeGoes()
    {
        Come("a", 1);
        Come(Clan.userId, 2);
        Walk("a", 3);
        Walk("nobody", 4);
        Walk(Clan.userId, 5); // he walks by himself
        Assert.Equal("a:3 self:2", Present);

        Come("a", 9); // he is here already
        Come("b", 6);
        compiler.Receive(new(new SetClanBGNotify { status = 10000, member = [new() { user_id = Clan.userId, x = 7 }] }));
        Assert.Equal("a:3 self:7 b:6", Present);

        compiler.Receive(new(new LogoutNotify { status = 10000, user_id = "a" }));
        Assert.Equal("self:7 b:6", Present);

        town.CharacterManagerInstance.ForgetOthers(); // the line broke: b left meanwhile
        Come("c", 8);
        Assert.Equal("self:7 c:8", Present);
    }

    /// <summary>Ten frames a second: the places told while he walks so far in each of them, and then stands for two seconds.</summary>
    [Theory]
    [InlineData(1f, 35, "10 20 30 35")]
    [InlineData(0.04f, 35, "0.48 0.96")] // half a metre is worth a word
    [InlineData(0f, 35, "")]
    public void AWayIsToldOnceASecond(float step, int frames, string places)
    {
        List<string> told = [];
        var way = new TownWay(place => told.Add($"{place.X:0.##}"));
        way.Begin(default);
        for (int i = 1; i <= frames + 20; i++)
            way.Update(new(Math.Min(i, frames) * step, 0, 0), 0.1f);
        Assert.Equal(places, string.Join(' ', told));
    }

    /// <summary>While the clan moves, whatever else comes waits.</summary>
    [Fact]
    public void WhoComesLaterWaitsForTheNewTown()
    {
        var move = new ChangeBgMessageHandler { IsActive = true };
        move.Setup(Clan.backgroundId);
        compiler.Receive(new(new SetClanBGNotify { status = 10000, background_id = 9001 }));
        Assert.Equal(ProcessingResult.Break, move.Processing(compiler));
        Assert.True(move.IsChange);
        Clan.backgroundId = 9001;
        Assert.Equal(ProcessingResult.Continue, move.Processing(compiler));
    }
}
