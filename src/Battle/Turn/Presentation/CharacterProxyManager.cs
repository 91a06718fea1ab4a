using System.Numerics;

namespace Qov.dtbattle;

/// <summary>Owns all that the turn battle shows of its characters: a proxy for each handle, their models and bullets.</summary>
public class CharacterProxyManager : HostedSingleton<CharacterProxyManager>
{
    readonly ListDictionary<int, CharacterProxy> characterProxyList = new();

    protected override string GetObjectName() => "CharacterProxyManager";

    public IReadOnlyList<CharacterProxy> Proxies => characterProxyList.valueList;

    /// <summary>The middle of the area's places.</summary>
    public Vector3 PivotPosition { get; set; }

    public CharacterProxy? GetCharacterProxy(ObjectHandle handle) => characterProxyList.TryGetValue(handle.Id, out var proxy) ? proxy : null;

    /// <summary>There is one for each handle.</summary>
    public CharacterProxy CreateCharacterProxy(ObjectHandle handle, CharacterAttribute attribute, string characterId)
    {
        if (GetCharacterProxy(handle) is { } there)
            return there;
        var proxy = new CharacterProxy(handle, attribute, characterId);
        characterProxyList.Add(handle.Id, proxy);
        return proxy;
    }

    /// <summary>A model or bullet; null once it is gone.</summary>
    public BaseObject? GetObject(ObjectHandle handle, ObjectType objectType) => null;

    /// <summary>One of the area's numbered places, seen from this team's side.</summary>
    public Vector3 GetTeamAreaPosition(int targetAreaNo, TeamType teamType) => PivotPosition;

    /// <summary>Null for a character without a proxy.</summary>
    public List<ObjectHandle>? GetActionTargetList(ObjectHandle handle, DTActionTargetType targetType) => null;

    public bool IsHeightTypeAll(List<ObjectHandle> targets) => false;

    /// <summary>No enemy but this one is in the middle of something.</summary>
    public bool IsAllActionIdle(ObjectHandle handle) => true;

    public bool IsEnemyAllDead => false;

    /// <summary>The number of a skill's action set, -1 for any other: "SKILL_07" is 7.</summary>
    public static int GetSkillManageId(string actionSetId) =>
        actionSetId.Length == 8 && actionSetId.StartsWith(GameConst.BattleSkillActionNamePrefix, StringComparison.Ordinal) && int.TryParse(actionSetId.AsSpan(6), out int id) ? id : -1;
}
