using GwSystem.GwIO;
using Qov;

namespace GwSystem.GwTool;

/// <summary>Knows what happens in clips and timelines, and leads all that play them on, step by step.</summary>
public class FrameEventManager : HostedSingleton<FrameEventManager>
{
    readonly Dictionary<string, Dictionary<int, FrameEventData>> frameEventDatas = [];
    readonly List<FrameEventPlayer> players = [];

    /// <summary>Timelines that have ended. Those of this round may still be in the middle of their step: they are free after it.</summary>
    readonly List<TimelineFrameEventPlayer> ended = [], free = [];

    /// <summary>Keys that call somebody by a name, with two numbers.</summary>
    public event Action<string, float, float>? FrameEventGeneralAction;

    /// <summary>Every key when its time has come, for those who only watch.</summary>
    public event Action<FrameEventPlayer, FrameEventKeyData>? KeyHappened;

    protected override string GetObjectName() => "FrameEventManager";

    protected override void SetComponent(SceneObject parentObj) => parentObj.Add<FrameEventPlayerManager>();

    /// <summary>Takes in all that an open archive holds.</summary>
    public void RegistFrameEventData(string label)
    {
        foreach (string path in ResourceManager.Instance.GetAllAssetNameInBundle(label))
            if (ResourceManager.Instance.GetResources(label, path) is FrameEventAssetData asset)
                RegistFrameEventData(path, asset);
    }

    public void RegistFrameEventData(string path, FrameEventAssetData asset) =>
        frameEventDatas[path] = FrameEventData.CreateDictionary(asset);

    public void UnRegistFrameEventData(string label)
    {
        foreach (string path in ResourceManager.Instance.GetAllAssetNameInBundle(label))
            frameEventDatas.Remove(path);
    }

    /// <param name="id">The hash of the clip's or timeline's name.</param>
    public FrameEventData? SearchGetFrameEventData(int id)
    {
        foreach (var table in frameEventDatas.Values)
            if (table.TryGetValue(id, out var data))
                return data;
        return null;
    }

    /// <summary>All that is loaded: whose it is, and what happens in each of his clips. Timelines are everybody's.</summary>
    internal IEnumerable<(string Path, IEnumerable<FrameEventData> Clips)> Loaded =>
        frameEventDatas.Select(static table => (table.Key, (IEnumerable<FrameEventData>)table.Value.Values));

    public void PushGeneralAction(string functionName, float arg1, float arg2) => FrameEventGeneralAction?.Invoke(functionName, arg1, arg2);

    internal void Tell(FrameEventPlayer player, FrameEventKeyData key) => KeyHappened?.Invoke(player, key);

    internal void AddFrameEventPlayer(FrameEventPlayer player) => players.Add(player);

    internal void RemoveFrameEventPlayer(FrameEventPlayer player)
    {
        if (players.Remove(player) && player is TimelineFrameEventPlayer timeline)
            ended.Add(timeline);
    }

    /// <summary>Every blow and shot begins some: one that has ended plays the next.</summary>
    internal TimelineFrameEventPlayer BeginTimeline(BaseObject? owner, ManagementSlotController? slots = null, bool keepsSlots = false)
    {
        if (free is not [.., var player])
            return new(owner, slots, keepsSlots);
        free.RemoveAt(free.Count - 1);
        player.BeginAgain(owner, slots, keepsSlots);
        return player;
    }

    /// <summary>So many timelines can run at once without more memory.</summary>
    internal void Prepare(int timelines)
    {
        players.EnsureCapacity(timelines * 2);
        ended.EnsureCapacity(timelines);
        free.EnsureCapacity(timelines * 2);
        while (free.Count < timelines)
        {
            var player = new TimelineFrameEventPlayer(null);
            players.Remove(player);
            free.Add(player);
        }
    }

    /// <summary>The newest first. Who comes meanwhile has his turn the next time, who goes is passed over.</summary>
    internal void Each(Action<FrameEventPlayer> step)
    {
        if (PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleMenuPause))
            return;
        for (int i = players.Count - 1; i >= 0; i = Math.Min(i, players.Count) - 1)
            if (!players[i].Paused)
                step(players[i]);
        foreach (var timeline in ended)
            timeline.LetGo();
        free.AddRange(ended);
        ended.Clear();
    }
}

/// <summary>Gives the players their time: keys count in steps, so that the shortest blow isn't lost between two frames.</summary>
[Order(-5)]
public sealed class FrameEventPlayerManager : Component
{
    protected override void OnFixedStep() => FrameEventManager.Instance.Each(static player => player.Update());
    protected override void OnFrameEnd() => FrameEventManager.Instance.Each(static player => player.LateUpdate());
}
