/*
 * Goes through a compiled scene in two passes and adds what it finds to the scene's problems. The
 * first pass gathers the nodes that some part refers to; the second runs the checks on the parts,
 * and Button needs the whole set from the first. Template links a part to its compiled animator,
 * for Animator and Promises alike. Names are held against what is known, against the other scenes,
 * or against the node tree.
 */
using System.Reflection;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// What fails in silence at run time: names of things that don't exist, buttons that do nothing, animators that never get there.
/// </summary>
/// <param name="scenes">All of them, for references from one to another.</param>
public sealed class SceneCheck(Known known, IReadOnlyDictionary<string, CompiledAnimator> animators,
    IReadOnlyCollection<CompiledScene> scenes)
{
    /// <summary>
    /// Names of callable operations by type, kept for all instances, so that reflection goes over a
    /// type once.
    /// </summary>
    static readonly Dictionary<Type, HashSet<string>> callables = [];
    readonly AnimatorPlay play = new();

    public void Run(CompiledScene scene)
    {
        var used = new HashSet<Node>();
        // This has to be finished for all roots before any button is judged: the controller that
        // refers to a button may stand under a later root.
        foreach (var root in scene.Roots)
            Each(root, part => Uses(part, part.Values.Values, used));
        foreach (var root in scene.Roots)
            Each(root, part =>
            {
                Names(part, scene.Problems);
                LookUps(part, scene.Problems);
                Button(part, used, scene.Problems);
                if (part.Class.Type == typeof(Animator))
                    Animator(part, scene.Problems);
                Promises(part, part.Class, part.Values, scene.Problems);
            });
    }

    static void Each(Node node, Action<Part> check)
    {
        foreach (var part in node.Parts)
            check(part);
        foreach (var child in node.Children)
            Each(child, check);
    }

    /// <summary>
    /// Gathers the nodes that values point at, also through records and lists, while from stays the
    /// part that owns them. A part on the same node doesn't make the node used, unless it is a
    /// button: a controller beside its button may well hold it, but a field for its own picture
    /// says nothing about a click.
    /// </summary>
    static void Uses(Part from, IEnumerable<object?> values, HashSet<Node> used)
    {
        foreach (object? value in values)
            switch (value)
            {
                case Node node: used.Add(node); break;
                case Part part when part.Node != from.Node || IsButton(part): used.Add(part.Node); break;
                case RecordValue record: Uses(from, record.Values.Values, used); break;
                case List<object?> list: Uses(from, list, used); break;
            }
    }

    /// <summary>Pictures, animators, texts, scenes.</summary>
    void Names(Part part, Problems problems)
    {
        foreach (var (member, value) in part.Values)
        {
            if (value is Elsewhere other)
                Other(other, problems);
            if (value is RecordValue record)
                foreach (var (inner, picture) in record.Values)
                    if (inner.Type == typeof(Texture) && picture is string name)
                        known.Require("sprite", name, part.Entries.GetValueOrDefault(member)?[0].Place ?? part.Place, "asset", problems);
            if (value is not string text || text.Length == 0)
                continue;
            // Points to the line where the value was written, or to the part if it wasn't.
            var place = part.Given.TryGetValue(member, out var given) ? given.Place : part.Place;
            // The type of the member decides what kind of name it holds. Beyond animators and
            // textures, the kind is the type's name in small letters. A plain string is only
            // looked up if its member's name ends in TextLabel or SceneName, as other strings may
            // say anything.
            if (member.Type == typeof(AnimatorTemplate))
                known.Require("animator", given.Text, place, "animator", problems);
            else if (member.Type != typeof(string))
                known.Require(member.Type == typeof(Texture) ? "sprite" : member.Type.Name.ToLowerInvariant(), text, place, "asset",
                    problems);
            else if (member.Name.EndsWith("TextLabel", StringComparison.Ordinal))
                known.Require("text", text, place, "text", problems);
            else if (member.Name.EndsWith("SceneName", StringComparison.Ordinal))
                known.Require("scene", text, place, "asset", problems);
        }
    }

    void Other(Elsewhere other, Problems problems)
    {
        if (scenes.FirstOrDefault(scene => scene.Name == other.Scene) is not { } scene)
            known.Require("scene", other.Scene, other.Place, "asset", problems);
        else if (!scene.Roots.Exists(root => root.Parent!.Search(other.Path).Any(node => NameSearch.Carried(node, other.Type) is not null)))
            problems.Add(other.Place, "wire", $"{other.Scene} has no {other.Type.Name} '{other.Path}'");
    }

    static void LookUps(Part part, Problems problems)
    {
        foreach (string name in part.Class.LooksUp)
            if (!part.Node.Search(name).Any())
                problems.Add(part.Place, "lookup", $"{part.Class.Name} looks up '{name}': there is no such object below it");
    }

    static bool IsButton(Part part) => typeof(BaseImgButtonCallbackEvent).IsAssignableFrom(part.Class.Type);

    /// <summary>
    /// A button is fine if it has an effect of its own, if a part refers to its node, or if it lies
    /// in a hidden object that is referred to. Two ways to load a scene are told even so.
    /// </summary>
    void Button(Part part, HashSet<Node> used, Problems problems)
    {
        if (!IsButton(part))
            return;
        bool changes = Says("loadSceneType"), adds = Says("addLoadSceneName");
        if (changes && adds)
            problems.Add(part.Place, "button", $"{part.Node.Title} would load twice: it has both loadSceneType and addLoadSceneName");
        if (changes || adds || Says("isBackButton") || Says("playAnimationObject") || Says("eventCallState"))
            return;
        if (used.Contains(part.Node))
            return;
        for (var above = part.Node; above is not null; above = above.Parent)
            if (above.IsHidden && used.Contains(above))
                return; // a template: the code that copies it looks after its buttons
        problems.Add(part.Node.Place, "button", $"{part.Node.Title} does nothing: no controller has a field for it, and it leads nowhere");

        // Only what was written counts, not the default of the class: loadSceneType="Non" is the
        // same as no loadSceneType.
        bool Says(string member) =>
            part.Class.Member(member) is { } found && part.Given.TryGetValue(found, out var value)
            && value.Text is not ("" or "no" or "Non");
    }

    void Animator(Part part, Problems problems)
    {
        // Without a known template there are no states to go through; the name itself is a matter
        // for Names.
        if (Template(part) is not { } animator)
            return;
        foreach (var state in animator.Template.States)
        {
            // Distinct works within one state: a missing part that three tracks of a state move is
            // told once, but again for the next state that moves it.
            foreach (string inner in state.Tracks.Select(track => track.Part).Distinct())
                if (inner.Length > 0 && !part.Node.Search(inner).Any())
                    problems.Add(part.Place, "animator", $"{animator.Template.Name} moves a part '{inner}', which {part.Node.Title} lacks");
            foreach (string call in state.Events.Select(happening => happening.Call).Distinct())
                if (call.Length > 0 && !IsCallable(part.Node, call))
                    problems.Add(part.Place, "animator",
                        $"{animator.Template.Name} calls {call}: neither {part.Node.Title} nor anything above it has such an operation");
        }
    }

    /// <summary>
    /// Null if the class has no Template member, if none was written, or if no animator has that
    /// name. So it can be asked of any part, as Promises does.
    /// </summary>
    CompiledAnimator? Template(Part part) =>
        part.Class.Member("Template") is { } member && part.Given.TryGetValue(member, out var given)
            ? animators.GetValueOrDefault(given.Text) : null;

    /// <summary>
    /// Looks at the node itself and then upwards, never below or beside it.
    /// </summary>
    static bool IsCallable(Node? node, string operation)
    {
        for (; node is not null; node = node.Parent)
            if (node.Parts.Exists(part => CallablesOf(part.Class.Type).Contains(operation)))
                return true;
        return false;
    }

    static HashSet<string> CallablesOf(Type type)
    {
        if (callables.TryGetValue(type, out var names))
            return names;
        names = [];
        // Goes up the base types one by one, so operations that a base class declares count too;
        // the set keeps an overridden name once.
        for (var part = type; part is not null; part = part.BaseType)
            foreach (var operation in part.GetMethods(AuthoredClass.Own))
                if (operation.GetCustomAttribute<CallableAttribute>() is not null)
                    names.Add(operation.Name);
        return callables[type] = names;
    }

    /// <summary>States that the game waits for stand beside the field in the code: the animator is played until they have come.</summary>
    void Promises(Part owner, AuthoredClass authored, Dictionary<AuthoredMember, object?> values, Problems problems)
    {
        // Animators that stand directly in these values. If there are none, a missing state can't
        // be told, so that check is left out.
        var own = values.Values.OfType<Part>().Select(Template).OfType<CompiledAnimator>().ToList();
        foreach (var (member, value) in values)
        {
            // Only a state name left at its default is checked here, and it is enough that one of
            // the animators has it.
            if (member.StateName is { } state && !owner.Given.ContainsKey(member) && own.Count > 0
                && !own.Exists(animator => animator.States.ContainsKey(state)))
                problems.Add(owner.Place, "animator", $"{owner.Class.Name}.{member.Name}: {own[0].Template.Name} has no state '{state}'");
            // A single value is treated as a list of one. Records are gone into with their own
            // class and values, so their state names are held against the animators in the same
            // record.
            foreach (object? item in value as List<object?> ?? [value])
                if (item is RecordValue record)
                    Promises(owner, record.Class, record.Values, problems);
                else if (member.Mark.Plays is { } plays && item is Part part && Template(part) is { } animator
                    && play.Fails(animator.Template, plays) is { } failure)
                    problems.Add(part.Place, "animator", $"{owner.Class.Name}.{member.Name}: {failure}");
        }
    }
}
