/*
 * Collects clips, poses, timelines and machines by the figure that owns them, checks them against
 * each other and makes the client's assets of them. Read has to run before Assets. It first goes
 * through the files and only notes what depends on others, then Inherit fills the gaps of heirs,
 * AddClip plans the clips and Check looks up what the machines name. These steps share sets,
 * clipsOf and keysOf, from which Assets makes an ActionAsset for each thing to be written. Names
 * of kinds that aren't kept here go to Known, which checks them when it is asked to.
 */
using System.Reflection;
using GwSystem.GwFrameWork;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Reads content/actions: all that figures do in battles. Clips with what happens in them, and action sets; those of one model stand in
/// <c>&lt;Actions of="4000_0_ilvaro 4000_1_ilvaro"></c>, those without one are everybody's who has none of his own. Who is
/// <c>like="4010_0_dafwin"</c> has all that he has, in both battles, but for what he does in his own way.
/// </summary>
sealed class ActionBook(ClipBook clips, Known known, Problems problems)
{
    const string Common = "common";

    /// <summary>What the game asks every figure for, in the action battle and in the turn battle. Without these a battle never
    /// ends.</summary>
    static readonly (bool IsTurn, string Set, int[] Entries)[] needed =
    [
        (false, "IDLE", [0]), (false, "RUN", [0]), (false, "STEP", [0]), (false, "ATTACK", [0]), (false, "DIE", [0, 1, 2, 3]),
        (false, "SKILL_HUB", [.. Enumerable.Range(1, GameConst.DefaultSkillIdEnd)]),
        (true, "IDLE", [0, 5]), (true, "ATTACK", [0, 3]), (true, "DIE", [0]), (true, "DIE_DOWN", [0]), (true, "DT_MATCH_POS", [0, 1]),
    ];

    /// <summary>The kind of name for sets that tables ask for.</summary>
    public const string AskedByTables = "set that a table asks for";

    /// <summary>The kinds of name for sets of skills, with the number of whose they are: "4000 SKILL_03".</summary>
    public const string SkillByHand = "skill by hand", SkillInTurns = "skill in turns";

    /// <summary>The sets that the game itself asks for, beside those of skills.</summary>
    static readonly HashSet<HashString> askedByGame =
        [.. typeof(GameConst).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(static field => field.Name.EndsWith("ActionName", StringComparison.Ordinal)).Select(static field => field.GetValue(null))
            .OfType<HashString>()];

    /// <summary>Beside the entry.</summary>
    static readonly string[] toldToBullets = ["CharacterHit", "GroundHit", "AttackHit", "Ignite", "Dead"];

    readonly MachineReader machines = new(problems);
    readonly MachineCheck check = new(problems);
    readonly KeyReader keys = new(known, problems);
    /// <summary>
    /// By owner and battle. AddSet makes a list only to put a machine into it, so no list is empty
    /// and its first machine can be asked for its place.
    /// </summary>
    readonly Dictionary<(string Of, bool IsTurn), List<MachineText>> sets = [];
    /// <summary>
    /// Filled by AddClip, inherited clips included; Check takes the names of clips from here.
    /// </summary>
    readonly Dictionary<string, List<(ClipPlan Clip, Place Place)>> clipsOf = [];
    readonly Dictionary<string, RecordValue> keysOf = [];

    /// <summary>
    /// Files may come in any order: a figure may be like one whose file is read later, and a
    /// machine may name a clip from another text. Therefore nothing is inherited or looked up until
    /// the last file is read. Sets that tables ask for have to be in Known before this runs,
    /// because CheckAsked reads them at once.
    /// </summary>
    public void Read(IEnumerable<(string file, string text)> files)
    {
        var timelines = new List<(string Of, Markup Source)>();
        var own = new List<(string Of, string Name)>();
        var heirs = new List<(string Of, MarkupValue From)>();
        foreach (var (file, text) in files)
        {
            if (Markup.Read(file, text, problems) is not { } root)
                continue;
            // A text without an owner is everybody's.
            string[] owners = (root.Text("of") ?? Common).Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // An owner other than the common one can only come from the attribute, so its place is
            // there.
            foreach (string owner in owners.Where(static owner => owner != Common))
                known.Want("figure", owner, root["of"]!.Value.Place);
            string of = owners[0];
            bool isTurn = root.Text("battle") == "turn";
            // A wrong root is told, but its children are read all the same, so that their slips
            // are told too.
            if (root.Tag != "Actions")
                problems.Add(root.Place, "element", $"this text belongs in <Actions>, not <{root.Tag}>");
            if (root["like"] is { } like)
                heirs.AddRange(owners.Select(owner => (owner, like)));
            foreach (var item in root.Children.SelectMany(child => Repetition.WriteOut(child, problems)))
                switch (item.Tag)
                {
                    // Models of one person share a scope, so that a clip of "4000_0_ilvaro
                    // 4000_1_ilvaro" is added once, as 4000/WAIT. Each model still gets an entry
                    // of its own in the list, because each gets the clip under its own name.
                    case "Clip" when item.Text("name") is { Length: > 0 } name:
                        foreach (string scope in owners.Select(ScopeOf).Distinct())
                            clips.Add(scope + name, item);
                        own.AddRange(owners.Select(owner => (owner, name)));
                        break;
                    // Without a scope, whoever owns the text: a pose goes by its bare name.
                    case "Pose" when item.Text("name") is { Length: > 0 } name:
                        clips.Add(name, item);
                        break;
                    case "Timeline" when item.Text("name") is { Length: > 0 }:
                        timelines.AddRange(owners.Select(owner => (owner, item)));
                        break;
                    case "Machine":
                        // Read once and shared by all owners, which lets CheckAsked tell a slip in
                        // it once, however many figures have it.
                        var machine = machines.Read(item);
                        foreach (string owner in owners)
                            AddSet(owner, isTurn, machine);
                        // Only a skill that belongs to a single person is looked for in the
                        // tables. The owners "4000_0_ilvaro 4000_1_ilvaro" both give 4000, so
                        // SKILL_03 wants "4000 SKILL_03"; owners with different numbers, or the
                        // common one, want nothing.
                        if (machine.Name != "ATTACK" && StrikesOrHelps(machine.Name)
                            && owners.Select(static owner => owner.Split('_')[0]).Distinct().ToList() is [var person] && person != Common)
                            known.Want(isTurn ? SkillInTurns : SkillByHand, $"{person} {machine.Name}", machine.Place);
                        break;
                    default:
                        problems.Add(item.Place, "element", "here stand Clip, Pose, Timeline and Machine, each with a name");
                        break;
                }
        }
        // Before the clips are planned, as inherited ones join the same list. Heirs are served in
        // the order read, and one served later also gets what an earlier one has inherited.
        foreach (var (of, from) in heirs)
            Inherit(of, from, own);
        foreach (var (of, name) in own)
            AddClip(of, name);
        foreach (var (of, source) in timelines)
        {
            known.Add("timeline", source.Text("name")!);
            // A timeline lasts 1 unless its time is a single number.
            float length = ValueReader.Floats(source.Text("time") ?? "", 1) is [var time] ? time : 1;
            keys.Read(source.Children, source.Text("name")!, length, KeysOf(of));
        }
        // An inherited machine is checked again for its heir, since the same name of a clip may
        // lead to another clip with him, or to none.
        foreach (var ((of, isTurn), machines) in sets)
            foreach (var machine in machines)
                Check(of, isTurn, machine);
        CheckAsked();
        // Looks only at the common sets, on which figures without their own fall back, and only
        // for a battle that has any. ATTACK in the turn battle needs a state for entry 0 and one
        // for entry 3; if the whole set is absent, each entry is told.
        foreach (var (isTurn, set, entries) in needed)
            if (sets.TryGetValue((Common, isTurn), out var common))
                foreach (int entry in entries)
                    if (common.Find(machine => machine.Name == set)?.States.Exists(state =>
                        state.On.Contains(GameConst.GetActionSetEntryEventName(entry))) != true)
                        problems.Add(common[0].Place, "machine",
                            $"the game asks everybody for the set {set} with the entry {entry}{(isTurn ? " in the turn battle" : "")}");
    }

    /// <summary>A set that nobody asks for, or that can't begin, would never be seen.</summary>
    void CheckAsked()
    {
        // A set with several owners or heirs stands in several lists, but is looked at once.
        var all = sets.Values.SelectMany(static machines => machines).Distinct().ToList();
        // Asked for is what an action of some machine names, in either battle, and what the tables
        // name.
        var asked = all.SelectMany(static machine => machine.States).SelectMany(static state => state.Actions)
            .SelectMany(static action => action.Values).Where(static value => value.Key.Names is "action set" or "other's action set")
            .Select(static value => $"{value.Value}").Concat(known.Names(AskedByTables)).ToHashSet();
        foreach (var machine in all)
        {
            known.Add("action set", machine.Name);
            var name = HashString.Create(machine.Name);
            // Four things excuse a set: it is a bullet's, an action or a table names it, the game
            // has a constant for it, or its name is that of a skill. The last two go by the hash
            // of the name, as the game keeps no text of them here.
            if (!machine.Name.StartsWith("bullet_", StringComparison.Ordinal) && !asked.Contains(machine.Name)
                && !askedByGame.Contains(name) && !GameConst.ActionSetIdHashToSkillId(name, out _))
                problems.Add(machine.Place, "machine", $"no battle asks for the set {machine.Name}"
                    + Problems.Suggest(machine.Name, asked.Concat(known.Names("bullet").Select(static bullet => "bullet_" + bullet))));
            // Holds for bullets too: some state has to wait for an entry event, whatever its
            // number.
            if (!machine.States.Exists(static state => state.On.Exists(static on =>
                on.StartsWith(GameConst.ActionSetEntryEventNamePrefix, StringComparison.Ordinal))))
                problems.Add(machine.Place, "machine", $"{machine.Name} never begins: one of its states needs an entry=\"0\"");
        }
    }

    /// <summary>What the other has and he hasn't.</summary>
    void Inherit(string of, MarkupValue from, List<(string Of, string Name)> own)
    {
        // Only sets of the action battle make somebody known here. After the problem the rest
        // finds nothing under that name and adds nothing, unless he has sets for turns.
        if (!sets.ContainsKey((from.Text, false)))
        {
            var others = sets.Keys.Where(static key => !key.IsTurn).Select(static key => key.Of);
            problems.Add(from.Place, "actions", $"nobody is called '{from.Text}'{Problems.Suggest(from.Text, others)}");
        }
        // His own come first: if the other has IDLE and RUN and he has a RUN, he gets only IDLE.
        // The two battles are compared apart, so a RUN for turns doesn't stand in for the other.
        foreach (bool isTurn in (bool[])[false, true])
            foreach (var machine in sets.GetValueOrDefault((from.Text, isTurn), []))
                if (!sets.GetValueOrDefault((of, isTurn), []).Exists(mine => mine.Name == machine.Name))
                    AddSet(of, isTurn, machine);
        var names = own.Where(clip => clip.Of == from.Text).Select(static clip => clip.Name);
        // The list is needed: the query reads the same entries that the loop adds to, and would
        // throw at the next step.
        foreach (string name in names.Except(own.Where(clip => clip.Of == of).Select(static clip => clip.Name)).ToList())
        {
            clips.Share(ScopeOf(from.Text) + name, ScopeOf(of) + name);
            // Makes Read plan the clip for the heir as well, under his name.
            own.Add((of, name));
        }
    }

    void AddSet(string of, bool isTurn, MachineText machine)
    {
        if (!sets.TryGetValue((of, isTurn), out var there))
            sets.Add((of, isTurn), there = []);
        // Both stay in the list after the problem.
        if (there.Find(other => other.Name == machine.Name) is { } twin)
            problems.Add(machine.Place, "machine", $"{of} has two sets {machine.Name}; the other: {twin.Place}");
        there.Add(machine);
    }

    void AddClip(string of, string name)
    {
        // The two forms of the name are taken apart again by ClipNames, so they can only change
        // together.
        var clip = clips.Plan(ScopeOf(of) + name) with { Name = of == Common ? $"common_00_{name}" : $"{of}_{name}" };
        var source = clips.WithKeys(ScopeOf(of) + name);
        if (!clipsOf.TryGetValue(of, out var list))
            clipsOf.Add(of, list = []);
        list.Add((clip, source.Place));
        // The keys need the length of the finished plan; those of all clips and timelines of one
        // owner end up in one record.
        keys.Read(source.Children, clip.Name, clip.Length, KeysOf(of));
    }

    /// <summary>A model's own clips are called as in the menus: "4000/WAIT".</summary>
    static string ScopeOf(string of) => of == Common ? "" : StatueActionResourceUtil.GetPersonalIdFromCharacterId(of) + "/";

    /// <summary>
    /// Made when first asked for, even if no key follows; Assets leaves out those that stayed
    /// empty.
    /// </summary>
    RecordValue KeysOf(string of)
    {
        if (!keysOf.TryGetValue(of, out var record))
            keysOf.Add(of, record = new RecordValue(AuthoredClass.Of(typeof(FrameEventAssetData))));
        return record;
    }

    void Check(string of, bool isTurn, MachineText machine)
    {
        bool isBullet = machine.Name.StartsWith("bullet_", StringComparison.Ordinal);
        // An attack or a numbered skill needs at least one clip with a blow or a shot, be it the
        // figure's own or everybody's.
        if (StrikesOrHelps(machine.Name) && !machine.States.SelectMany(static state => state.Actions).Any(action => Does(of, action)))
            problems.Add(machine.Place, "machine", $"{machine.Name} does nothing to anybody: none of its clips has a <Hit> or a <Bullet>");
        check.Run(machine, isBullet ? null : $"no other set, no {nameof(DoRetireCharacter)}, no loop=\"yes\"",
            isBullet ? toldToBullets : []);
        foreach (var action in machine.States.SelectMany(static state => state.Actions))
            foreach (var (member, value) in action.Values)
            {
                if (member.Names is not { } kind || $"{value}" is not { Length: > 0 } name)
                    continue;
                // A value that isn't written as an attribute is told at the action itself.
                var place = action.Source[member.Name]?.Place ?? action.Source.Place;
                // Clips and sets are complete by now and can be looked up at once. Other kinds may
                // be read after this book, so they are only noted.
                if (kind is not ("clip" or "action set" or "other's action set"))
                    known.Want(kind, name, place);
                else if (!NamesOf(kind).Contains(name))
                    problems.Add(place, "name", $"there is no {kind} '{name}'{Problems.Suggest(name, NamesOf(kind))}");
            }

        // Whoever fights beside somebody has sets of his own.
        IEnumerable<string> Owners(string kind) =>
            kind == "other's action set" ? sets.Keys.Select(static key => key.Of).Distinct() : new[] { of, Common }.Distinct();

        // Sets are sought within the same battle only: a machine for turns can't name a set of the
        // action battle. A clip may be the figure's, a common one or one of those that the clip
        // book has for everybody.
        IEnumerable<string> NamesOf(string kind) => Owners(kind).SelectMany(owner => kind == "clip"
            ? ClipNames(owner).Concat(clips.ForEverybody)
            : sets.GetValueOrDefault((owner, isTurn), []).Select(static set => set.Name));

        IEnumerable<string> ClipNames(string owner)
        {
            // Cuts off what AddClip put in front: 14 characters of "4000_0_ilvaro_WAIT", 10 of
            // "common_00_WAIT", so that WAIT is left.
            int prefix = owner == Common ? "common_00_".Length : owner.Length + 1;
            return clipsOf.GetValueOrDefault(owner, []).Select(clip => clip.Clip.Name[prefix..]);
        }
    }

    /// <summary>
    /// True for ATTACK and SKILL_03, false for SKILL_HUB, which doesn't end in a digit. The prefix
    /// is tested first, so an empty name never reaches its last character.
    /// </summary>
    static bool StrikesOrHelps(string set) =>
        set == "ATTACK" || set.StartsWith("SKILL_", StringComparison.Ordinal) && char.IsDigit(set[^1]);

    /// <summary>Somebody feels it: a clip's blow or shot.</summary>
    bool Does(string of, ActionText action) => action.Values.Any(value => value.Key.Names == "clip"
        && clips.KeysOf([ScopeOf(of), ""], $"{value.Value}").Any(static key => key.Tag is "Hit" or "Bullet"));

    /// <summary>What goes to the client: each asset with the path by which archives.txt finds its place.</summary>
    public IEnumerable<ActionAsset> Assets()
    {
        // One asset for each owner and battle, such as actions/sets/4000_0_ilvaro. In it IDLE is
        // called 4000_0_ilvaro_act_IDLE, while sets of bullets keep their name without an owner.
        foreach (var ((of, isTurn), machines) in sets)
            yield return new(machines[0].Place.File, $"actions/{(isTurn ? "turn" : "sets")}/{of}", nameof(ActionSetSet),
                MachineText.Write([.. machines.Select(machine =>
                    (machine.Name.StartsWith("bullet_", StringComparison.Ordinal) ? machine.Name : $"{of}_act_{machine.Name}", machine))]));
        // Common clips go out one by one, those of a model together in one set. Their bytes are
        // made only when Make is called, as the plans have to be worked out for them.
        foreach (var (of, list) in clipsOf)
            if (of == Common)
                foreach (var (clip, place) in list)
                    yield return new(place.File, $"actions/clips/common/{clip.Name}", "clip", [clip], () => ClipFile.Write(clip.Make()));
            else
                yield return new(list[0].Place.File, $"actions/clips/{of}", nameof(AnimationClipSet),
                    [.. list.Select(static item => item.Clip)],
                    () => AnimationClipSet.Write([.. list.Select(static item => item.Clip.Make())]));
        // An owner with timelines but no clips has no file to name, hence the empty one.
        foreach (var (of, record) in keysOf)
            if (record.Values.Count > 0)
                yield return new(clipsOf.GetValueOrDefault(of)?[0].Place.File ?? "", $"actions/keys/{of}", nameof(FrameEventAssetData),
                    MemberWriter.Write(record, AuthoredFile.Mark));
    }
}

/// <summary>What goes to the client of content/actions.</summary>
/// <param name="Path">By which archives.txt finds its place.</param>
/// <param name="Clips">What it is made of, if it takes its time.</param>
sealed record ActionAsset(string File, string Path, string Kind, IReadOnlyList<ClipPlan> Clips, Func<byte[]> Make)
{
    /// <summary>
    /// For bytes that are there already: no clips are listed, and each call of Make gives the same
    /// array.
    /// </summary>
    public ActionAsset(string file, string path, string kind, byte[] bytes) : this(file, path, kind, [], () => bytes)
    {
    }
}
