using System.Collections.Frozen;

namespace Qov.Server;

/// <summary>Turns a request into its answer.</summary>
public delegate ResponseParamBase Rule(RequestBase request, Call call);

/// <summary>
/// The rule of each path. A rule is a static method that takes a request's record and the call; "/shop/shop_buy" stands in
/// ShopRules as shop_buy. The list is generated from them.
/// </summary>
public static partial class Rules
{
    public static FrozenDictionary<string, Rule> All { get; } = List().ToFrozenDictionary();

    private static partial IEnumerable<KeyValuePair<string, Rule>> List();

    static KeyValuePair<string, Rule> Of<TRequest, TReply>(string place, Func<TRequest, Call, TReply> rule)
        where TRequest : RequestParam<TReply>, new() where TReply : ResponseParamBase, new()
    {
        string path = new TRequest().ApiName;
        if (!path.Equals(place, StringComparison.OrdinalIgnoreCase))
            throw new InvalidOperationException($"{typeof(TRequest).Name} goes to {path}, but its rule stands where {place} belongs");
        return new(path, (request, call) => rule(request.Get<TRequest>(), call));
    }
}
