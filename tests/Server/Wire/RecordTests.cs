/*
 * Pins small rules that records work out from their own fields: follow states, cleared missions,
 * open mind slots and days left. Each test builds a record with an initializer and compares one
 * result, with no server or engine running. The signature of new accounts is checked against a
 * fixed text.
 */
using static Qov.FollowStatus;

namespace Qov.Tests.Wire;

public class RecordTests
{
    /// <summary>
    /// The columns are the state before, then the state after following is set to true and to
    /// false, and after followed is set to true and to false. So Followed becomes FollowEach on
    /// following, but stays Followed on unfollowing. A value outside the enum, 9, stays as it is.
    /// </summary>
    [Theory]
    [InlineData(None, Following, None, Followed, None)]
    [InlineData(Following, Following, None, FollowEach, Following)]
    [InlineData(Followed, FollowEach, Followed, Followed, None)]
    [InlineData(FollowEach, FollowEach, Followed, FollowEach, Following)]
    [InlineData(Blocked, Following, Blocked, Followed, Blocked)]
    [InlineData((FollowStatus)9, 9, 9, 9, 9)]
    public void FollowingAndBeingFollowedAreTwoThings(FollowStatus before, FollowStatus follow, FollowStatus unfollow,
        FollowStatus followed, FollowStatus unfollowed)
    {
        // An initializer assigns in the order written, so followStatus must come first: following
        // then changes the state it finds.
        Assert.Equal(follow, new FollowListUserInfo { followStatus = before, following = true }.followStatus);
        Assert.Equal(unfollow, new FollowListUserInfo { followStatus = before, following = false }.followStatus);
        Assert.Equal(followed, new FollowListUserInfo { followStatus = before, followed = true }.followStatus);
        Assert.Equal(unfollowed, new FollowListUserInfo { followStatus = before, followed = false }.followStatus);
    }

    /// <summary>
    /// Empty pieces and pieces that are no number are left out: "3,,x,7" gives 3 and 7.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("1,5,12", "1 5 12")]
    [InlineData("3,,x,7", "3 7")]
    public void ClearedMissionsAreReadFromTheirText(string text, string missions) =>
        Assert.Equal(missions, string.Join(' ', new VorlanEndResponse { starClearList = text }.GetClearMissinTypeList()
            .Select(static mission => (int)mission)));

    /// <summary>
    /// Ten slots are marked open, yet the count stops at 8.
    /// </summary>
    [Fact]
    public void NoMoreMindSlotsOpenThanThereAre() =>
        Assert.Equal(8, new MindSeqInfo { seqInfoList = [.. Enumerable.Repeat(new SeqInfo { openFlg = 1 }, 10)] }.GetUnlockNum());

    /// <summary>
    /// From 23:00 on 30 January to 2 February only two days and one hour pass, but three dates are
    /// crossed, and 3 is the answer.
    /// </summary>
    [Fact]
    public void DaysAreCountedBeyondTheEndOfTheMonth() =>
        Assert.Equal(3, new QuestInfo { endDateTime = new(2030, 2, 2) }.GetRemainingDay(new(2030, 1, 30, 23, 0, 0)));

    /// <summary>
    /// Caller.NewUser signs with the same method and would follow a change in it; this fixed text
    /// doesn't.
    /// </summary>
    [Fact]
    public void NewAccountsAreSigned() =>
        Assert.Equal("200D570D1A1811A5BD3A3792F7693B4AA923273E5846265AD91ED2AE00963F42D97FE21A38A3EBB40AB5F4DFC22A9729102D56CEB83ED7426229FB7148F2E8AF", Signature.OfNewUser("n", "s"));
}
