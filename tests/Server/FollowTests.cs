using Qov.Tests.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Shop;

public sealed class FollowTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>Two players of one server see the same tie from its two ends, and a block cuts it on both.</summary>
    [Fact]
    public void TiesHaveTwoEnds()
    {
        Caller ann = new Caller(server, "device-1").Begin(), ben = new Caller(server, "device-2").Begin();
        string annId = ann.Login().userInfoMini!.id, benId = ben.Login().userInfoMini!.id;
        FollowStatus Seen(Caller who, string id) => who.Ask(new UserInfoMiniRequest { id = id }).userInfoMini!.followStatus;

        ann.Ask(new SetFollowRequest { id = benId });
        Assert.Equal((FollowStatus.Following, FollowStatus.Followed), (Seen(ann, benId), Seen(ben, annId)));
        ben.Ask(new SetFollowRequest { id = annId });
        Assert.Equal((FollowStatus.FollowEach, FollowStatus.FollowEach), (Seen(ann, benId), Seen(ben, annId)));
        ben.Ask(new BlockUserRequest { id = annId });
        Assert.Equal((FollowStatus.Blocked, FollowStatus.Blocking), (Seen(ann, benId), Seen(ben, annId)));
        Assert.Equal(Status.E_FOLLOW_FAILED_FOLLOW_BLOCKED, ann.Ask(new SetFollowRequest { id = benId }).status);
        Assert.Empty(ann.Ask(new FollowListRequest()).followList);
        ben.Ask(new UnblockUserRequest { id = annId });
        Assert.Equal((FollowStatus.None, FollowStatus.None), (Seen(ann, benId), Seen(ben, annId)));
        Assert.Equal(Status.E_FOLLOW_FAILED_NOT_FOUND, ann.Ask(new SetFollowRequest { id = annId }).status);
    }

    /// <summary>A helper's tie decides whether his ability works, and whether the player is asked to follow him.</summary>
    [Fact]
    public void HelpersComeWithTheirTie()
    {
        var caller = new Caller(server).Begin();
        string friend = caller.Ask(new FollowerListRequest()).followerList[0].id;
        caller.Ask(new SetFollowRequest { id = friend });
        var quest = caller.Ask(new VorlanStartRequest
        {
            stageId = "STAGE_01_01_01", teamNo = 1, stageType = BattleType.DTBattle, supportId = friend,
        });
        Assert.Equal(FollowStatus.FollowEach, quest.supportUserInfo!.followStatus);
    }

    /// <summary>Those who follow a newcomer are told to him until he has looked.</summary>
    [Fact]
    public void NewFollowersAreToldOnce()
    {
        var caller = new Caller(server).Begin();
        int told = caller.Ask(new GetMenuNotifyRequest()).unopenedFollower;
        Assert.Equal((told, 0), (caller.Ask(new FollowerListRequest()).followerList.Count(static user => user.newFlg == 1),
            caller.Ask(new GetMenuNotifyRequest()).unopenedFollower));
        Assert.NotEqual(0, told);
    }

    /// <summary>What is new is told to whoever was here before it came, until he has looked.</summary>
    [Fact]
    public void NewsAreToldOnce()
    {
        server.Now = new(2026, 12, 1, 12, 0, 0);
        var caller = new Caller(server).Begin();
        Assert.Equal((ForceNotifyType.None, 0), Told());
        server.Now = new(2027, 1, 1, 12, 0, 0);
        Assert.Equal((ForceNotifyType.UpdateInfo, 2), Told());
        Assert.Equal(BoolType.True, caller.Ask(new NotifyListRequest()).updateNewFlg);
        caller.Ask(new ReadNotifyRequest { category = ForceNotifyType.UpdateInfo });
        Assert.Equal((ForceNotifyType.None, 1), Told()); // the other one waits on its page
        caller.Ask(new ReadNotifyRequest { category = ForceNotifyType.OtherInfo });
        Assert.Equal((ForceNotifyType.None, 0), Told());

        (ForceNotifyType, int) Told() =>
            (caller.Ask(new CheckForcedNotifyRequest()).category, caller.Ask(new GetMenuNotifyRequest()).unopenedNotify);
    }
}
