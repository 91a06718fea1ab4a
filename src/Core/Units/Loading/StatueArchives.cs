/*
 * Passes each statue archive to the callbacks set for its kind: LoadStatueInfo calls Take after
 * loading, and Drop before unloading what nobody else needs.
 */
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// Declaration order counts: LoadStatueInfo takes the kinds from first to last and drops them in
/// reverse.
/// </summary>
public enum StatueArchiveKind { Effect, FrameEvent, Animation, ActionSet }

/// <summary>Who uses what is in the archives of statues. Each owner says once what to do when one is loaded, and before it goes.</summary>
public static class StatueArchives
{
    static readonly Dictionary<StatueArchiveKind, (Action<string> take, Action<string> drop)> users = [];

    /// <summary>
    /// Replaces any earlier pair for the kind, without repeating archives already taken.
    /// </summary>
    public static void SetUser(StatueArchiveKind kind, Action<string> take, Action<string> drop) => users[kind] = (take, drop);

    /// <summary>
    /// A kind without a user gives a pair of nulls, so nothing happens.
    /// </summary>
    internal static void Take(StatueArchiveKind kind, string archive) => users.GetValueOrDefault(kind).take?.Invoke(archive);

    internal static void Drop(StatueArchiveKind kind, string archive) => users.GetValueOrDefault(kind).drop?.Invoke(archive);

    internal static string[] NamesOf(StatueArchiveKind kind, int personalSituationId, LoadStatueResourceType type,
        BattleType battleType) => kind switch
        {
            StatueArchiveKind.Effect => GetStatueEffectAssetBundleNameList(personalSituationId, type),
            StatueArchiveKind.FrameEvent => GetStatueFrameEventAssetBundleNameList(personalSituationId, type),
            StatueArchiveKind.Animation => GetStatueAnimationAssetBundleNameList(personalSituationId, type),
            _ => GetStatueActionSetAssetBundleNameList(personalSituationId, type, battleType),
        };
}
