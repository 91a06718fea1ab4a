/*
 * Builds the data of AI minds from markup. Read collects the types and machines of all files
 * first, and only then turns each type's shares into lotteries, because a share may name a machine
 * that stands further on. Types, logics and the rows for each kind of behaviour are kept in the
 * same order, for a type finds its rows by position. Assets writes out what has been collected, so
 * it has to be called after Read.
 */
using Qov.AI;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Reads content/ai: the kinds of minds that enemies and auto play have, with what each does in which situation, and the machines that do
/// it.
/// </summary>
sealed class MindBook(Known known, Problems problems)
{
    /// <summary>An idle enemy that forgets sooner loses its target before it has come near.</summary>
    const float LeastActiveTime = 5;

    /// <summary>
    /// The state that Frame adds to each behaviour; its texts can name it as a target.
    /// </summary>
    const string End = "End";

    /// <summary>
    /// Needed as soon as there is any type. They count as used from the start, since no share has
    /// to name them.
    /// </summary>
    static readonly string[] asked = [AIDataManager.SituationTemplate, AIDataManager.TriggerPointTemplate, AIDataManager.TownTemplate];

    readonly MachineReader reader = new(problems);
    readonly MachineCheck check = new(problems);
    readonly FieldReader fields = new(problems);
    /// <summary>
    /// Names are matched without regard to case. A machine whose Kind is null can't be chosen by a
    /// share.
    /// </summary>
    readonly Dictionary<string, (MachineText Machine, TemplateType? Kind)> machines = new(StringComparer.OrdinalIgnoreCase);
    readonly List<(Markup Source, AIDataType.Param Type)> types = [];
    readonly AIDataLogic logics = new();
    /// <summary>
    /// One entry for each kind, with the kind's number as index. Select creates a separate object
    /// each time; a repeated one would mix the rows of all kinds.
    /// </summary>
    readonly AIDataBehaviour behaviours = new()
    {
        Table = [.. Enumerable.Range(0, (int)TemplateType.Max).Select(static _ => new AIDataBehaviour.Param())],
    };

    public void Read(IEnumerable<(string file, string text)> files)
    {
        foreach (var (file, text) in files)
        {
            if (Markup.Read(file, text, problems) is not { } root)
                continue;
            // A wrong root is reported, but its children are read all the same.
            if (root.Tag != "Ai")
                problems.Add(root.Place, "element", $"this text belongs in <Ai>, not <{root.Tag}>");
            foreach (var item in root.Children.SelectMany(child => Repetition.WriteOut(child, problems)))
                if (item.Tag == "Type")
                    AddType(item);
                else if (item.Tag == "Machine")
                    AddMachine(item);
                else
                    problems.Add(item.Place, "element", "here stand Type and Machine");
        }
        // Has to wait until all files are read. AddLotteries fills this set, and only then can it
        // be told which machines nobody uses.
        var used = new HashSet<string>(asked, StringComparer.OrdinalIgnoreCase);
        foreach (var (source, type) in types)
            AddLotteries(source, type, used);
        foreach (var (machine, _) in machines.Values)
            if (!used.Contains(machine.Name))
                problems.Add(machine.Place, "ai", $"no type uses the behaviour {machine.Name}");
        if (types.Count > 0)
            foreach (string name in asked)
                if (!machines.ContainsKey(name))
                    problems.Add(types[0].Source.Place, "ai", $"every mind needs the machine {name}");
    }

    void AddType(Markup source)
    {
        var type = new AIDataType.Param();
        // The id and name are left out here because they are checked and set by hand below.
        foreach (var (member, value) in fields.Read(AuthoredClass.Of(type.GetType()), source, "id", "name"))
            member.SetIn(type, value);
        type.logicName = source.Text("name") ?? "";
        if (type.logicName == "" || !int.TryParse(source.Text("id"), out type.aiId))
            problems.Add(source.Place, "ai", "a Type needs a name and a number as id");
        // Searched before the type is added, or it would find itself. Without a match, Find gives
        // a default tuple whose Source is null, and the pattern fails. A twin is reported and
        // still added, which keeps the positions whole.
        if (types.Find(other => other.Type.aiId == type.aiId || other.Type.logicName == type.logicName) is { Source: { } twin })
            problems.Add(source.Place, "ai", $"this name or id is taken: {twin.Place}");
        // Concerns only minds with a distance above 0.
        if (type.distance > 0 && type.activeTime < LeastActiveTime)
            problems.Add(source["activeTime"]?.Place ?? source.Place, "ai",
                $"{type.logicName} forgets whom it has noticed: activeTime is at least {LeastActiveTime}");
        // The count before adding is this type's own position, used for each kind: the third type
        // gets 2 throughout. AddLotteries later appends one row per kind in the order of the
        // types, so the two must go through the same list.
        type.behaviourTemplate = [.. Enumerable.Repeat(types.Count, (int)TemplateType.Max)];
        types.Add((source, type));
        known.Add("mind", $"{type.aiId}");
        known.Add("mind's number", $"{type.logicName} {type.aiId}");
    }

    void AddMachine(Markup source)
    {
        TemplateType? kind = null;
        if (source["kind"] is { } written)
            if (ValueReader.Read(typeof(TemplateType), written.Text, out string problem) is long number)
                kind = (TemplateType)number;
            else
                problems.Add(written.Place, "value", problem);
        // The trigger point machine is framed like a behaviour even when it has no kind.
        bool isBehaviour = kind is not null || source.Text("name") == AIDataManager.TriggerPointTemplate;
        // Frame changes the markup, so it has to come before the reader.
        if (isBehaviour)
            Frame(source);
        var machine = reader.Read(source);
        // The first machine of a name stays; the second is reported, yet still checked below.
        if (!machines.TryAdd(machine.Name, (machine, kind)))
            problems.Add(machine.Place, "ai", $"there are two machines {machine.Name}; the other: {machines[machine.Name].Machine.Place}");
        if (isBehaviour)
            check.Run(machine, $"no {End}", QovAIController.KickEvent);
        else
            check.Run(machine, null, QovAIController.RestartEvent, QovAIController.ThinkAgainEvent, QovAIController.DamageEvent,
                QovAIController.InvalidTimeEvent);
    }

    /// <summary>A behaviour begins in its first state, and ends in one that stands in no text: there it thinks again.</summary>
    static void Frame(Markup behaviour)
    {
        // Without children there is nothing to mark, and the machine consists of the end state
        // alone.
        if (behaviour.Children is [var first, ..])
            first.Attributes.Add(new MarkupValue("on", QovAIController.KickEvent, first.Place));
        // Appended last, so that the first written state stays the first. It takes the behaviour's
        // place, where problems about it can point.
        var end = new Markup("State", behaviour.Place);
        end.Attributes.Add(new MarkupValue("name", End, behaviour.Place));
        end.Children.Add(new Markup(nameof(PMThinkAgain), behaviour.Place));
        behaviour.Children.Add(end);
    }

    /// <summary>
    /// Splits each situation's shares in two stages: how much falls to each kind, and how that
    /// divides within the kind. With A 30 and B 30 of one kind and C 40 of another, the kinds get
    /// 60 and 40, A and B 50 each, and C 100.
    /// </summary>
    void AddLotteries(Markup source, AIDataType.Param type, HashSet<string> used)
    {
        var logic = new AIDataLogic.Param { logicName = type.logicName };
        var sets = behaviours.Table.ConvertAll(_ => new AIDataBehaviour.LogicData { funcName = type.logicName });
        // A situation that isn't written still gets its entry, with zeros and empty lists, because
        // entries are told apart by position alone.
        for (var situation = LogicType.ShortRange; situation < LogicType.TrrigerPoint; situation++)
        {
            var written = source.Children.Find(child => child.Tag == situation.ToString());
            var shares = written is null ? [] : SharesOf(written, used);
            var kinds = new int[sets.Count];
            for (int kind = 0; kind < sets.Count; kind++)
            {
                var own = shares.FindAll(share => (int)share.Kind == kind);
                kinds[kind] = own.Sum(static share => share.Percent);
                sets[kind].Situation.Add(new() { Item = ItemsOf(own, kinds[kind]) });
            }
            logic.probability.Add(new() { value = kinds });
            // Only these two situations are required.
            if (written is null && situation is LogicType.ShortRange or LogicType.LongRange)
                problems.Add(source.Place, "ai", $"{type.logicName} doesn't know what to do in {situation}");
        }
        foreach (var child in source.Children)
            if (!Enum.TryParse<LogicType>(child.Tag, out var known) || known >= LogicType.TrrigerPoint)
                problems.Add(child.Place, "ai",
                    $"there is no situation {child.Tag}{Problems.Suggest(child.Tag, Enum.GetNames<LogicType>())}");
        // Added once for each type, faulty or not, to match the positions given in AddType.
        logics.param.Add(logic);
        for (int kind = 0; kind < sets.Count; kind++)
            behaviours.Table[kind].Logic.Add(sets[kind]);
    }

    List<(string Name, TemplateType Kind, int Percent)> SharesOf(Markup situation, HashSet<string> used)
    {
        var shares = new List<(string, TemplateType, int Percent)>();
        // A machine without a kind is refused just like an unknown name.
        foreach (var written in situation.Attributes)
            if (machines.GetValueOrDefault(written.Name) is not { Machine: { } machine, Kind: { } kind })
                problems.Add(written.Place, "ai", $"there is no behaviour {written.Name}{Problems.Suggest(written.Name, machines.Keys)}");
            else if (!int.TryParse(written.Text, out int percent) || percent <= 0)
                problems.Add(written.Place, "value", $"'{written.Text}' is no share in percent");
            else
            {
                // Takes the machine's own spelling, which may differ in case from the attribute.
                shares.Add((machine.Name, kind, percent));
                used.Add(machine.Name);
            }
        int sum = shares.Sum(static share => share.Percent);
        // If a share was refused, the sum is wrong for a reason already reported, so it isn't
        // reported again.
        if (sum != 100 && shares.Count == situation.Attributes.Count)
            problems.Add(situation.Place, "ai", $"the shares of {situation.Tag} are {sum} percent, not 100");
        return shares;
    }

    /// <summary>The shares within one kind, rounded so that they are a hundred together.</summary>
    static List<AIDataBehaviour.BehaviourItem> ItemsOf(List<(string Name, TemplateType Kind, int Percent)> shares, int all)
    {
        // Rounds the running sum, not each share, so that errors don't add up. Three shares of 10
        // with <c>all</c> 30 reach 33, 67 and 100, which gives 33, 34 and 33. <c>all</c> has to be
        // the sum of these shares; for an empty list it is 0, but then nothing is divided.
        int sum = 0, given = 0;
        return shares.ConvertAll(share =>
        {
            sum += share.Percent;
            int before = given;
            given = (int)MathF.Round(100f * sum / all);
            return new AIDataBehaviour.BehaviourItem { ActionName = share.Name, Probability = given - before };
        });
    }

    /// <summary>What goes to the client: each asset with the path by which archives.txt finds its place.</summary>
    public IEnumerable<(string File, string Path, string Kind, byte[] Bytes)> Assets()
    {
        if (types.Count == 0)
            yield break;
        // The assets mix the types of all files, so the first type's file stands for them.
        string file = types[0].Source.Place.File;
        yield return (file, "ai/AIType", nameof(AIDataType), Record(new AIDataType { param = types.ConvertAll(static type => type.Type) }));
        yield return (file, "ai/AITopLogic", nameof(AIDataLogic), Record(logics));
        yield return (file, "ai/AIBehaviourData", nameof(AIDataBehaviour), Record(behaviours));
        yield return (file, $"ai/{AIDataManager.MachinesAsset}", nameof(ActionSetSet),
            MachineText.Write([.. machines.Values.Select(static entry => (entry.Machine.Name, entry.Machine))]));

        static byte[] Record(IAuthored item) => MemberWriter.Write(RecordValue.Of(item), AuthoredFile.Mark);
    }
}
