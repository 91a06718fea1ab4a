using System.Collections;
using System.Numerics;
using Qov.AI;
using Qov.Socket;

namespace Qov;

/// <summary>
/// Who is in the town. Each member walks there as the statue that leads his team; members with the same statue share what was loaded
/// for it. The screen has them made one after another, the player first.
/// </summary>
public sealed partial class TownCharacterManager
{
    /// <summary>In the order in which they came.</summary>
    readonly OrderedDictionary<string, Info> memberInfoList = [];

    /// <summary>How many members each loaded statue stands for; it stays loaded with none.</summary>
    readonly OrderedDictionary<int, int> personalStatueCount = [];

    readonly ObjectPoolManager<SceneObject> namePlatePool = new();

    /// <summary>The player's own, whom nobody takes from the list.</summary>
    public Info? MyInfo { get; private set; }

    public IEnumerable<Info> MemberInfoList => memberInfoList.Values;

    public bool IsMyInfoEnable => MyInfo is { IsActive: true };

    /// <summary>Somebody for whom it must be night is here.</summary>
    public bool IsVimpire => memberInfoList.Values.Any(static member => member.isVimpire);

    public bool IsRegisted(string userId) => memberInfoList.ContainsKey(userId);

    public void SetupNamePlate(SceneObject template, SceneObject root) => namePlatePool.Init(GameConst.ClanHomeNameTagMax,
        NotEnoughMode.AutoIncreate, () => template.Copy(root),
        onCreate: static plate => plate.Active = false, onReturn: static plate => plate.Active = false);

    public void Processing(MessageCharacterHandle message)
    {
        if (message.AddInfo is { } who)
            ClanManager.Instance.Meet(message.UserId, who);
        var known = memberInfoList.GetValueOrDefault(message.UserId);
        if (known is not null)
            known.isEntry = message.IsEntry;
        else if (message.AddInfo is { } info)
        {
            known = memberInfoList[message.UserId] = new(message.UserId, info) { isOwner = message.UserId == ClanManager.Instance.userId };
            if (known.isOwner)
                MyInfo = known;
        }
    }

    /// <summary>The player walks by himself: only a new town puts him somewhere.</summary>
    public void Processing(MessageCharacterMove message)
    {
        if (memberInfoList.GetValueOrDefault(message.UserId) is { } member && (message.IsWarp || !member.isOwner))
            member.Move(message.Direction, message.IsWarp);
    }

    public void Processing(MessageCharacterAction message)
    {
        if (memberInfoList.GetValueOrDefault(message.UserId) is { isOwner: false } member)
            member.Action(0);
    }

    public void Say(string userId, string text) => memberInfoList.GetValueOrDefault(userId)?.NamePlate?.Say(text);

    /// <summary>The line was lost: who is still here will be told again.</summary>
    public void ForgetOthers()
    {
        foreach (var member in memberInfoList.Values)
            member.isEntry = member.isOwner;
    }

    /// <summary>Once a frame: takes away who has left, and moves the names.</summary>
    public void Update()
    {
        var gone = memberInfoList.Values.Where(static member => member.IsRemove && !member.isOwner).ToList();
        foreach (var member in gone)
        {
            Unload(member);
            memberInfoList.Remove(member.userId);
        }
        foreach (var member in memberInfoList.Values)
            member.Update();
    }

    /// <summary>The first who waits to be seen.</summary>
    public string? GetReadyToLoadUserId() => memberInfoList.Values.FirstOrDefault(static member => member.IsReadyToLoad)?.userId;

    public IEnumerator AssignStatueCoroutine(string userId)
    {
        if (memberInfoList.GetValueOrDefault(userId) is not { Character: null, isLoading: false } member)
            yield break;
        int id = ResourceConst.GetStatuePersonalSituationId(member.statueId);
        member.isLoading = true;
        try
        {
            if (!personalStatueCount.ContainsKey(id))
            {
                if (personalStatueCount.Count > GameConst.ClanMemberCountMax)
                    DisposeStatue(all: false);
                personalStatueCount[id] = 0;
                yield return StatueObjectManager.Instance.LoadStatue(id, ResourceConst.LoadStatueResourceType.Clan);
            }
            if (member.isEntry && member.Show(id, namePlatePool))
                personalStatueCount[id]++;
            else
                member.hasNoFigure = member.isEntry;
        }
        finally
        {
            member.isLoading = false;
        }
    }

    void Unload(Info member)
    {
        if (member.Character is not null && personalStatueCount.TryGetValue(member.personalStatueId, out int count))
            personalStatueCount[member.personalStatueId] = count - 1;
        member.Hide(namePlatePool);
    }

    /// <summary>Forgets what was loaded for statues that nobody stands for: one, or all.</summary>
    void DisposeStatue(bool all)
    {
        var unused = personalStatueCount.Where(static pair => pair.Value <= 0).Select(static pair => pair.Key);
        foreach (int id in unused.Take(all ? int.MaxValue : 1).ToList())
        {
            StatueObjectManager.Instance.UnLoadStatue(id, ResourceConst.LoadStatueResourceType.Clan);
            personalStatueCount.Remove(id);
        }
    }

    public void Cleanup()
    {
        foreach (var member in memberInfoList.Values)
            Unload(member);
        memberInfoList.Clear();
        MyInfo = null;
        GamePlayPadManager.Instance?.ManagePad();
        QovAIBlackboard.Instance?.ClaerCharacterBlackboard();
        DisposeStatue(all: true);
        namePlatePool.Close();
    }
}
