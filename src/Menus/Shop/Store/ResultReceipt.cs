namespace Qov;

/// <summary>A purchase that the server has not settled yet.</summary>
public sealed record ResultReceipt(string ProductID, string Json, string Signature, string OrderId = "", bool isCancelled = false,
    bool isRefunded = false);

/// <param name="Value">In whole units of the currency.</param>
public sealed record PriceInfo(string Text, long Value, string Currency);
