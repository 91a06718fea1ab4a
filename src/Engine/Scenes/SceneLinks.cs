namespace Qov.Engine;

/// <summary>
/// References from one scene into another, written as "BattleUI:VirtualStick". They are set while that scene is there, and empty
/// before and after.
/// </summary>
static class SceneLinks
{
    static readonly List<Link> links = [];

    sealed record Link(Component Owner, IAuthored Item, int Member, string Scene, string Path)
    {
        public SceneObject? Target { get; set; }
    }

    public static void Add(Component owner, IAuthored item, int member, string scene, string path) =>
        links.Add(new Link(owner, item, member, scene, path));

    /// <summary>Scenes have come or gone.</summary>
    public static void Follow()
    {
        links.RemoveAll(static link => link.Owner.IsDestroyed);
        foreach (var link in links)
        {
            var target = Scenes.Find(link.Scene) is { } scene ? Find(scene, link.Path) : null;
            if (target == link.Target)
                continue;
            link.Target = target;
            link.Item.ReadMember(link.Member, SceneReader.Holding(target));
        }
    }

    /// <summary>The first step at any depth, the others from child to child.</summary>
    static SceneObject? Find(Scene scene, string path)
    {
        int slash = path.IndexOf('/');
        string first = slash < 0 ? path : path[..slash];
        foreach (var root in scene.Roots)
            if ((root.Name == first ? root : root.FindDeep(first)) is { } start)
                return slash < 0 ? start : start.Find(path[(slash + 1)..]);
        return null;
    }

    public static void Reset() => links.Clear();
}
