/*
 * Checks the loaded tables against each other and returns a slip, with its place, for each mistake
 * found. Check starts with the slips from reading the files, then looks at single cells (names,
 * numbers, dates), at whole rows, at doubled ids, and last at rules that span several tables, such
 * as floors, plain blows, areas and missions. The known names are gathered when the object is
 * made, so the world must be filled before. Names that only the client can confirm are collected
 * in Elsewhere, which is complete once Check has run; a second run would add them again.
 */
using System.Globalization;
using System.Reflection;

namespace Qov.Server;

/// <summary>What tables name must be there, else a stage, a shop or a gift ends for the player who comes to it.</summary>
public sealed class References(World world, TableFiles files)
{
    /// <summary>Numbers that only a slip takes below or above these.</summary>
    static readonly Dictionary<string, (int Least, int Most)> limits = new()
    {
        ["useStamina"] = (0, 999), ["dropPercent"] = (0, 100), ["strength"] = (1, 10000), ["toughness"] = (1, 10000),
        ["weight"] = (0, 1_000_000), ["price"] = (-1, 10_000_000), ["prob"] = (0, 100), ["rare"] = (1, 6), ["rareMax"] = (1, 6),
        ["stageDifficulty"] = (0, 200), ["skillLevel"] = (0, 10), ["abilityLevel"] = (0, 10),
    };

    /// <summary>
    /// The keys are the kinds that KindOf and Names return, and they also stand in the message, as
    /// in "there is no shop '7'". A kind without an entry here is not reported but goes to
    /// Elsewhere. Numeric ids are kept as text, because cells are compared word by word. A person
    /// is the part of an id before its first underscore.
    /// </summary>
    readonly Dictionary<string, HashSet<string>> known = new()
    {
        ["statue"] = [.. world.Statues.Keys, .. world.Foes.Keys],
        ["mind"] = [.. world.Minds.Keys],
        ["statue or mind"] = [.. world.Statues.Keys, .. world.Foes.Keys, .. world.Minds.Keys],
        ["item"] = [.. world.Items.Keys.Select(Text)],
        ["chapter"] = [.. world.Chapters.Select(static chapter => chapter.chapterId)],
        ["stage"] = [.. world.Stages.Select(static stage => stage.stageId)],
        ["shop"] = [.. world.Shops.Select(static shop => Text(shop.shopId)), .. world.Events.Select(static run => Text(run.shopId))],
        ["gasha"] = [.. world.Gashas.Select(static gasha => Text(gasha.gashaId))],
        ["tower"] = [.. world.Towers.Select(static tower => tower.dungeonId)],
        ["bonus"] = [.. world.Bonuses.Select(static bonus => Text(bonus.loginBonusId))],
        ["gimmick"] = [.. world.Gimmicks.Keys],
        ["air"] = [.. world.Airs.Keys],
        ["lent team"] = [.. world.PresetTeams.Keys],
        ["tree"] = [.. world.Squares.Select(static square => square.treeId)],
        ["square"] = [.. world.Squares.Select(static square => square.squareId)],
        ["clan"] = [.. world.Clans.Select(static clan => Text(clan.id))],
        ["event"] = [.. world.Events.Select(static run => run.eventCampaignId), Season.Campaign],
        ["way from the board"] = [.. BannerInfo.Ways],
        ["counter"] = ["logins", "summons", "raids", "stage", .. world.Stages.Select(static stage => stage.stageId), "goods"],
        ["person"] = [.. world.Statues.Keys.Concat(world.Foes.Keys).Select(static id => id.Split('_')[0])],
        ["thing for a town"] = [.. world.TownObjects.Keys.Select(Text)],
        ["way to sell"] = ["NUMBER", "MIND_BOX", "AP_RECOVER"],
    };

    /// <summary>Names of things that only the client has: texts, skills, abilities.</summary>
    public List<(string Kind, string Name, Slip Place)> Elsewhere { get; } = [];

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    public List<Slip> Check()
    {
        List<Slip> slips = [.. files.Slips];
        // What names the id that the second of them should have isn't to blame.
        bool isStageTwice = Twice(world.Stages, static stage => stage.stageId).Any();
        // A cell may hold several words, and a word may name more than one thing. Names in
        // files.Lost are passed over, so that a row which couldn't be read doesn't bring a slip
        // for everything that points to it.
        foreach (var cell in files.Cells)
            foreach (var (kind, name) in cell.Text.Split(' ').SelectMany(word => Names(cell, word)))
                if (!known.TryGetValue(kind, out var names))
                    Elsewhere.Add((kind, name, cell.Slip("", name)));
                else if (!names.Contains(name) && !files.Lost.Contains(name) && !(isStageTwice && kind == "stage"))
                    slips.Add(cell.Slip($"there is no {kind} '{name}'{Spelling.Suggest(name, names)}", name));
        // Some labels have no cell, because the world filled them in. They are looked for in the
        // row objects, and the places already written keep a label from being listed twice.
        var written = files.Cells.Select(static cell => (cell.File, cell.Line, cell.Field.Name)).ToHashSet();
        foreach (var rows in files.Rows.GroupBy(static row => row.Key.GetType()))
            foreach (var field in rows.Key.GetFields().Where(static field => KindOf(field) == NamesAttribute.Text))
                foreach (var (row, cell) in rows)
                    if (!written.Contains((cell.File, cell.Line, field.Name)) && field.GetValue(row) is string { Length: > 0 } label)
                        Elsewhere.Add((NamesAttribute.Text, label, cell.Slip(""))); // the world has filled it
        // A reminder belongs to a column, so it is given once per field and not once per row.
        foreach (var cell in files.Cells.DistinctBy(static cell => cell.Field))
            if (NamesAttribute.Reminder(cell.Field) is { } reminder)
                slips.Add(cell.Slip(reminder));
        slips.AddRange(files.Cells.Select(SlipInNumber).OfType<Slip>());
        // The dates of a line are taken together, in the order of their cells.
        slips.AddRange(files.Cells.Where(static cell => KindOf(cell.Field) == NamesAttribute.Date)
            .GroupBy(static cell => (cell.File, cell.Line)).Where(EndsFirst)
            .Select(static dates => dates.Last().Slip("this ends before it begins")));
        slips.AddRange(files.Rows.Keys.Select(SlipInThing).OfType<Slip>());
        slips.AddRange(Twice(world.Stages, static stage => stage.stageId));
        // Doubled ids were reported just before. DistinctBy keeps such a pair from being reported
        // a second time for sharing its stageNo.
        slips.AddRange(Twice(world.Stages.DistinctBy(static stage => stage.stageId), static stage =>
            $"stageNo {stage.stageNo} of {stage.chapterId}"));
        slips.AddRange(Twice(world.Chapters, static chapter => chapter.chapterId));
        slips.AddRange(Twice(world.BonusDays, static day => $"day {day.day} of bonus {day.loginBonusId}"));
        // The text is both the key and the message. A unit may have the same skill once for itself
        // and once as a helper, so isAssist has to be part of it.
        slips.AddRange(Twice(files.Rows.Keys.OfType<UnitSkill>(), static skill =>
            $"{skill.unitId} with {skill.skillId}{(skill.isAssist ? " as a helper" : "")}"));
        // Floors count from 1 up to and including floorMax, and each one missing gets its own
        // slip.
        foreach (var tower in world.Towers)
            for (int floor = 1; floor <= tower.floorMax; floor++)
                if (!world.Floors.Any(known => known.dungeonId == tower.dungeonId && known.floor == floor))
                    slips.Add(files.Rows[tower].Slip($"{tower.dungeonId} has no floor {floor}: write it into dungeon_floors.csv"));
        foreach (var statue in world.Statues.Values.Concat(world.Foes.Values))
        {
            CheckBlow(statue, statue.skillList.Exists(IsBlow), "by hand: SKILL");
            CheckBlow(statue, statue.dtSkillList.Exists(IsBlow), "in turns: DTSK");
        }
        // The chapter decides how a stage is fought, so a stage whose chapter is unknown can't be
        // judged here.
        foreach (var stage in world.Stages.Where(stage => known["chapter"].Contains(stage.chapterId)))
        {
            CheckAreas(stage);
            CheckMissions(stage);
        }
        return [.. slips.Distinct()];

        // Only a line with exactly two readable dates can match. An unreadable one is left to
        // SlipInNumber, and two equal dates are allowed.
        static bool EndsFirst(IEnumerable<TableFiles.Cell> dates) =>
            dates.Select(static cell => ServerDate.Parse(cell.Text)).ToList() is [{ } begin, { } end] && end < begin;

        static bool IsBlow(SkillInfo skill) => skill.skillId.EndsWith("_00", StringComparison.Ordinal);

        // For an id X_01 that lacks a blow by hand, the message asks for SKILL_X_00. Statues that
        // are lost or have no row are passed over, as there is no place to point to.
        void CheckBlow(BaseStatueInfo statue, bool hasOne, string where)
        {
            string id = statue.statueId;
            if (!hasOne && !files.Lost.Contains(id) && files.Rows.GetValueOrDefault(statue) is { } row)
                slips.Add(row.Slip($"{id} has no plain blow {where}_{id.Split('_')[0]}_00 in skills.csv"));
        }

        void CheckAreas(Stage stage)
        {
            string file = world.BattleOf(stage) == BattleType.DTBattle ? "areas" : "action_areas";
            var areas = world.AreasOf(stage.stageId).ToList();
            if (areas.Count == 0 && !files.Lost.Contains(stage.stageId))
                slips.Add(files.Rows[stage].Slip($"{stage.stageId} has no area: where one fights, and whom, are its lines in {file}.csv"));
            // The areas were found, but in the table for the other kind of battle.
            foreach (var area in areas.Where(area => Path.GetFileNameWithoutExtension(files.Rows[area].File) != file))
                slips.Add(files.Rows[area].Slip($"the areas of {stage.stageId} stand in {file}.csv: its chapter says how it is fought"));
        }

        void CheckMissions(Stage stage)
        {
            const int stars = 3;
            var row = files.Rows[stage];
            var cell = CellOf(stage, nameof(stage.missions));
            // A cell that is there but gave no missions is taken as unread, so its count isn't
            // held against it as well.
            bool isUnread = cell is not null && stage.missions.Count == 0;
            if (!isUnread && stage.missions.DistinctBy(static mission => mission.Name).Count() != stars)
                slips.Add((cell ?? row).Slip($"a stage has {stars} different missions, one for each star"));
            foreach (var mission in stage.missions)
                Look(mission, world.BattleOf(stage), row);
            var enemies = world.AreasOf(stage.stageId).SelectMany(static area => area.enemies).ToList();
            // TrueForAll is true for an empty list, so a stage without enemies must be kept out by
            // the count.
            if (enemies.Count > 0 && enemies.TrueForAll(static enemy => enemy.IsBoss)
                && stage.missions.Exists(static mission => mission.Name == Mission.BossInRush))
                slips.Add((cell ?? row).Slip($"nobody can meet {Mission.BossInRush} where no one falls before the boss",
                    Mission.BossInRush));
        }

        void Look(Mission mission, BattleType battle, TableFiles.Cell row)
        {
            // A number above 0 means that this kind of battle knows the mission. Its label is then
            // a text for the client to confirm.
            if (mission.NumberIn(battle) > 0)
            {
                Elsewhere.Add(("text", mission.LabelIn(battle), row.Slip("")));
                return;
            }
            string other = Spelling.Suggest(mission.Name, Mission.NamesIn(battle));
            // The slip points to the cell with the mission's name if the line has one, else to the
            // row.
            var cell = files.Cells.Find(cell => cell.File == row.File && cell.Line == row.Line && cell.Text.Contains(mission.Name)) ?? row;
            slips.Add(cell.Slip($"nobody can meet {mission.Name} in this chapter's kind of battle{other}", mission.Name));
        }
    }

    /// <summary>
    /// Null means that this row has no cell in that column. The row itself must be in files.Rows.
    /// </summary>
    TableFiles.Cell? CellOf(object row, string field) =>
        files.Cells.Find(cell => (cell.File, cell.Line, cell.Field.Name) == (files.Rows[row].File, files.Rows[row].Line, field));

    /// <summary>What a row gives stands in columns of its own: the kind, then which one.</summary>
    Slip? SlipInThing(object row)
    {
        if (row is not (Reward or Gift))
            return null;
        var (type, id) = row is Reward reward ? (reward.dataType, reward.dataId) : (((Gift)row).dataType, ((Gift)row).dataId);
        string kind = KindOf($"{type}");
        // A missing id is reported only if there is a dataId cell to point to.
        return known[kind].Contains(id) ? null
            : CellOf(row, "dataId")?.Slip($"there is no {kind} '{id}'{Spelling.Suggest(id, known[kind])}");
    }

    static Slip? SlipInNumber(TableFiles.Cell cell)
    {
        if (KindOf(cell.Field) == NamesAttribute.Date && ServerDate.Parse(cell.Text) is null)
            return cell.Slip($"'{cell.Text}' is no date: write {ServerDate.NeverText}");
        // The limits go by the field's name, whichever table it is in, and both ends are allowed:
        // a dropPercent of 100 passes, 101 doesn't. Text that is no whole number is passed over
        // here.
        if (limits.TryGetValue(cell.Field.Name, out var limit) && int.TryParse(cell.Text, CultureInfo.InvariantCulture, out int number)
            && (number < limit.Least || number > limit.Most))
            return cell.Slip($"{cell.Field.Name} is {number}: it may be {limit.Least} to {limit.Most}");
        return null;
    }

    /// <summary>
    /// Distinct drops the same place met again, and Skip leaves out the first row. Three rows with
    /// one id thus give two slips, both naming the line of the first.
    /// </summary>
    IEnumerable<Slip> Twice<T>(IEnumerable<T> rows, Func<T, string> id) where T : notnull =>
        from row in rows
        group files.Rows[row] by id(row) into same
        from cell in same.Distinct().Skip(1) // some tables are read twice
        select cell.Slip($"{same.Key} stands in line {same.First().Line} already");

    /// <summary>What a word in a cell names.</summary>
    static IEnumerable<(string Kind, string Name)> Names(TableFiles.Cell cell, string word)
    {
        // For a list, the type of its elements decides how a word is read.
        var type = cell.Field.FieldType;
        if (type.IsGenericType)
            type = type.GenericTypeArguments[0];
        string[] parts = word.Split(':');
        // A word such as Statue:X:2 names the statue X. One without exactly three parts falls
        // through to the field's attribute.
        if (type == typeof(Reward) && parts is [var what, var id, _])
            return [(KindOf(what), id)];
        if (type == typeof(Enemy) || type == typeof(Price) || type == typeof(StartConditionItemInfo))
            return [(type == typeof(Enemy) ? "statue" : "item", parts[0])];
        // Bullets have no entry in known, so both names end up in Elsewhere.
        if (type == typeof(MapGimmickBulletInfo) && parts is [var mark, var bullet, ..])
            return [("bullet", mark), ("bullet", bullet)];
        if (type == typeof(StartConditionInfo) && parts is ["StatueID", _, var statue])
            return [("statue", statue)];
        // Dates are left out, as SlipInNumber checks them.
        return NamesAttribute.Of(cell.Field, word) is { Kind: not NamesAttribute.Date } named ? [(named.Kind, named.NameOf(word))] : [];
    }

    static string? KindOf(FieldInfo field) => field.GetCustomAttribute<NamesAttribute>()?.Kind;

    /// <summary>
    /// Whatever is neither a statue nor a mind is looked up among the items, so a new type with ids
    /// of its own needs a case here.
    /// </summary>
    static string KindOf(string type) => type switch
    {
        nameof(ServerDataType.Statue) => "statue",
        nameof(ServerDataType.Mind) => "mind",
        _ => "item",
    };
}
