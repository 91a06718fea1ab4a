using static Qov.ResponseParameterCode;

namespace Qov.Tests.Menus;

public class HomeTests
{
    [Theory]
    [InlineData("00:00:00", 300, "0 0:00:00")]
    [InlineData("-00:00:05", 300, "0 0:00:00")]
    [InlineData("00:04:59", 300, "4 0:04:59")]
    [InlineData("00:05:01", 300, "0 0:05:01")]
    [InlineData("1.02:33:20", 300, "3 26:33:20")] // more than a day is hours too
    [InlineData("00:07:10", 0, "7 0:07:10")]
    public void TheHeaderCountsDown(string span, int secondsForOne, string shown)
    {
        var times = HeaderTimes.Of(TimeSpan.Parse(span), secondsForOne);
        Assert.Equal(shown, $"{times.NextMinutes} {times.Hours}:{times.Minutes:00}:{times.Seconds:00}");
    }

    /// <summary>A purchase may only be consumed when the server won't credit it any more: what is consumed never comes back.</summary>
    [Theory]
    [InlineData(Status.E_OK, 21005, false, true)]
    [InlineData(Status.E_OK, 21006, true, true)]
    [InlineData(Status.E_SHOP_ITEM_NOT_EXIST, 0, true, true)]
    [InlineData(Status.E_SHOP_ALRAEDY_BUY, 0, true, true)]
    [InlineData(Status.E_NG, 0, false, false)]
    [InlineData(Status.E_SESSION_NG, 0, false, false)]
    public void AReceiptIsDroppedOrKept(Status status, int buyResult, bool consumed, bool dropped) =>
        Assert.Equal((consumed, dropped), InAppPurchaseManager.ReceiptOutcome(status, buyResult));
}
