using static Qov.MindFramePoolManager;

namespace Qov;

/// <summary>
/// What a member carries, in frames around him. They don't hang around all statues in the same way. Threads of light join what belongs
/// together.
/// </summary>
public partial class MindsAround : Component
{
    /// <summary>Lines run behind the statue.</summary>
    const float LineDepth = 0.5f;

    /// <summary>Where the minds of the first four slots hang.</summary>
    [Authored]
    public partial class MindLayout
    {
        public List<SceneObject> mindPointList;
    }

    /// <summary>As statue_setting_table counts them, from 1.</summary>
    [Authored] List<MindLayout> mindLayoutList;

    readonly HangingMinds minds;
    readonly List<LinkLine> lines = [];
    List<SceneObject> points = [];

    public MindsAround() => minds = new(this);

    protected override void OnDestroyed() => minds.TakeDown();

    /// <param name="member">None takes all of it down.</param>
    /// <param name="showsEmpty">Also frames in which nothing hangs: they say where something could.</param>
    public void Hang(StatueSetting? member, bool showsEmpty)
    {
        minds.TakeDown();
        lines.ForEach(static line => line.Object.Destroy());
        lines.Clear();
        if (member is not { IsExistsStatue: true })
            return;
        int layout = StatueSettingTable.GetSettingParametor(member.statueInfo?.statueId ?? "")?.mindFrameID ?? 0;
        points = mindLayoutList[Math.Clamp(layout, 1, mindLayoutList.Count) - 1].mindPointList;
        foreach (var (i, point) in points.Index())
            if (member.GetEquipMindInfo(i + 1) is var mind && (mind is not null || showsEmpty))
                minds.Hang(mind, point, formationEquipPlaceList[i], (MindFrameType)(layout + 1));
        if (!FormationSceneManager.Instance.isDtEditMode) // links rest where turns are taken
            foreach (var (from, to) in MindLinks.Lines(member))
                Join(from, to);
    }

    void Join(int from, int to)
    {
        var line = new SceneObject("mindLink", Object).Add<LinkLine>();
        line.Join(MiddleOf(from), MiddleOf(to));
        lines.Add(line);
    }

    System.Numerics.Vector3 MiddleOf(int seq)
    {
        var point = points[seq - 1];
        return point.Position + new System.Numerics.Vector3(0, MindFrameController.Height * point.LocalScale.Y, LineDepth);
    }
}
