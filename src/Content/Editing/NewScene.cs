/*
 * Writes the starter text of a scene whose root is the given controller, with a widget for each
 * wired member that the text doesn't fill yet. Write gathers the widget lines in a list; before
 * each of its three rounds Missing has the compiler read the text made so far and tells which
 * wired members still have no value. Widget turns a member into lines, going into list items and
 * records by calling itself, and Text puts the frame around them.
 */
using System.Text;
using GwSystem.GwUI;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Begins a scene for a controller: a widget for each of its fields, to be arranged.</summary>
public static class NewScene
{
    public static string Write(Type controller, SceneCompiler compiler)
    {
        var type = AuthoredClass.Of(controller);
        var lines = new List<string>();
        // What a button brings needs no widget of its own: so the fields go in by kinds, and each time the wiring tells what is left.
        foreach (Func<Type, bool> kind in new Func<Type, bool>[] { IsButton, static item =>
            item == typeof(SceneObject) || AuthoredClass.IsRecord(item), static _ => true })
            foreach (var member in Missing(type, lines, compiler).Where(member => kind(member.Item ?? member.Type)).ToList())
                lines.AddRange(Widget(member.Name, member.Type, member.Item, 2));
        return Text(type, lines);
    }

    static bool IsButton(Type type) => typeof(BaseImgButtonCallbackEvent).IsAssignableFrom(type);

    static IEnumerable<AuthoredMember> Missing(AuthoredClass type, List<string> lines, SceneCompiler compiler)
    {
        // Compiling the unfinished text is the way to learn what the widgets so far have wired.
        // The controller's part is looked for on the root objects alone.
        var part = compiler.Compile("New.xml", Text(type, lines)).Roots.SelectMany(root => root.Parts)
            .FirstOrDefault(part => part.Class == type);
        // Without such a part, every wired member counts as missing.
        return type.Members.Where(member => member.IsWired && part?.Values.ContainsKey(member) != true);
    }

    static string Text(AuthoredClass type, List<string> lines)
    {
        var text = new StringBuilder("<Scene>\n  <").Append(type.Name);
        // Needed members that aren't wired stand as attributes, each with a plain value for its
        // type: the first name of an enum, no for a bool, 0 for what has no case of its own.
        foreach (var member in type.Members)
            if (member.IsNeeded && !member.IsWired)
                text.Append(' ').Append(member.Name).Append("=\"").Append(Example(member.Type)).Append('"');
        text.Append(">\n    <Panel size=\"960 fit\" column=\"12\" pad=\"32\">\n");
        foreach (string line in lines)
            text.Append("    ").Append(line).Append('\n');
        return text.Append("    </Panel>\n  </").Append(type.Name).Append(">\n</Scene>\n").ToString();
    }

    static string Example(Type type)
    {
        if (type.IsEnum)
            return Enum.GetNames(type)[0];
        if (type == typeof(string))
            return "";
        if (type == typeof(Color))
            return "#FFFFFF";
        return type == typeof(bool) ? "no" : "0";
    }

    static IEnumerable<string> Widget(string name, Type type, Type? item, int depth)
    {
        string indent = new(' ', depth);
        string named = $"name=\"{name}\"";
        if (item is not null)
        {
            // A list gets two sample items. They are made with an empty name, and the Replace then
            // takes the empty attribute out, so that only the group carries the member's name.
            yield return $"{indent}<Group {named} size=\"fill 72\" row=\"12\">";
            for (int i = 0; i < 2; i++)
                foreach (string line in Widget("", item, null, depth + 2))
                    yield return line.Replace(" name=\"\"", "");
            yield return $"{indent}</Group>";
        }
        else if (AuthoredClass.IsRecord(type))
        {
            yield return $"{indent}<Group {named} size=\"fill fit\" column=\"8\">";
            foreach (var member in AuthoredClass.Of(type).Members)
                if (member.IsWired && member.Name is not ("rootObject" or "panelObject" or "parentObject"))
                    foreach (string line in Widget(member.Name, member.Type, member.Item, depth + 2))
                        yield return line;
            yield return $"{indent}</Group>";
        }
        else if (IsButton(type))
            yield return $"{indent}<Button {named} sample=\"{name}\"/>";
        else if (typeof(GwBaseTextBoxScript).IsAssignableFrom(type))
            yield return $"{indent}<Text {named} sample=\"{name}\"/>";
        else if (type == typeof(BaseImgScript))
            yield return $"{indent}<Gauge {named}/>";
        else if (type == typeof(Animator))
        {
            // DoorAnimator gives a group named Door; a member named just Animator keeps its name,
            // since nothing would be left.
            string plain = name.EndsWith("Animator", StringComparison.Ordinal) && name.Length > 8 ? name[..^8] : name;
            yield return $"{indent}<Group name=\"{plain}\" size=\"fill 64\" animator=\"Window\"/>";
        }
        else
            yield return $"{indent}<{(type == typeof(SceneObject) ? "Group" : type.Name)} {named} size=\"fill 64\"/>";
    }
}
