/*
 * Tells Known which names a table gives (Add) and which it asks for (Want), the latter with their
 * place. Read is called for each table: it goes through the written cells by the attributes of
 * their fields, then through the cases for certain tables, where a name comes from several cells,
 * from constants or from enums. Repeated names are looked for within one call, while the reminders
 * for fields are remembered across calls.
 */
using System.Reflection;
using Qov.dtbattle;

namespace Qov.Content;

/// <summary>
/// What rows of the game's own tables are called, and what they name. Most of it stands at their fields (<see cref="NamesAttribute"/>);
/// here is what depends on more than one cell.
/// </summary>
sealed class TableNames(Known known, Problems problems)
{
    /// <summary>Behind an @ in the values of effects: whatever a row is called.</summary>
    const string Hashed = "value";

    /// <summary>Figures and hazards; figures and towns.</summary>
    public const string Thrower = "figure or hazard", InTown = "figure or town";

    /// <summary>
    /// Fields seen by any Read of this object, so that a reminder comes once per field and not once
    /// per cell.
    /// </summary>
    readonly HashSet<FieldInfo> columns = [];

    /// <param name="written">Where each cell and row stands.</param>
    public void Read(string file, Record table, RecordTable written)
    {
        // This skips only the cells; the switch below runs for these tables too.
        bool isServers = table.GetType().Assembly == typeof(Record).Assembly; // it looks after its tables itself
        var first = new Dictionary<(FieldInfo, string), int>();
        foreach (var (field, text, line) in isServers ? [] : written.Cells)
        {
            if (columns.Add(field) && NamesAttribute.Reminder(field) is { } reminder)
                problems.Add(new Place(file, line), "table", reminder);
            // A cell may hold several names with blanks between them. A field with CalledAttribute
            // gives names; otherwise a mark from NamesAttribute decides, and @ counts only where
            // neither applies.
            foreach (string word in text.Split(' '))
                if (field.GetCustomAttribute<CalledAttribute>() is { } called)
                    Call(called, field, word, line);
                else if (NamesAttribute.Of(field, word) is { } mark)
                    known.Want(mark.Kind, mark.NameOf(word), new Place(file, line));
                else if (word.StartsWith('@'))
                    known.Want(Hashed, word[1..], new Place(file, line));
        }
        switch (table)
        {
            case AiDataTable:
                // These ids stand in constants and not in a cell, so their place has no line.
                known.Want("turn mind", GameConst.DT_BATTLE_AUTO_PLAY_AIID, new Place(file));
                known.Want("turn mind", GameConst.DT_BATTLE_AUTO_PLAYER_ARENA_AIID, new Place(file));
                break;
            case ClanTable:
                Add("right of a clan", Enum.GetNames<ClanCommonUtility.ClanFunctionType>());
                break;
            case StoryBookTable books:
                foreach (var book in books.paramList)
                    Name(book, "text", book.Title, $"{book.Title}_Text");
                break;
            case SkillDataTable skills:
                // SetOf makes "4000 SKILL_03" of "DTSK_4000_03": the second part and the last. An
                // id with fewer than three parts gives an empty name.
                Add(ActionBook.SkillByHand, skills.skillDataList.Select(static skill => SetOf(skill.skillId)));
                break;
            case ActionBranchDataTable ways:
                foreach (var way in ways.dtParamList)
                    Add(ActionBook.AskedByTables, Enum.GetValues<AttackReactionType>().Select(way.GetActionName));
                break;
            case DtBattleDamageRankTable ranks:
                Add("damage rank", ranks.table.Select(static (_, rank) => $"{rank}"));
                break;
            case dtSkillDataTable skills:
                Add(Hashed, dtSkillData.Classes);
                Add("class of skills", dtSkillData.Classes);
                Add("way to film", Enum.GetNames<DTSkillAppealType>());
                Add(ActionBook.SkillInTurns, skills.skillDataList.Select(static skill => SetOf(skill.dtSkillId)));
                Add(ActionBook.AskedByTables, skills.buffEffList.Select(static look => look.action));
                // What paramList holds depends on ProcessType in the same row; only for BUFF are
                // its entries names of buffs.
                foreach (var half in skills.categoryList.Where(static half => half.ProcessType == DTSkillProcessType.BUFF))
                    Name(half, "buff of turns", [.. half.paramList]);
                break;
        }

        // "DTSK_4000_03": whose it is, and the set that he plays.
        static string SetOf(string skill) => skill.Split('_') is [_, var person, .., var number] ? $"{person} SKILL_{number}" : "";

        // Each name is added under its own kind and under Hashed, so that an @ word can ask for it
        // whatever its kind. A repeat is judged per field: the same name in two columns is none,
        // and fields marked Often may repeat.
        void Call(CalledAttribute called, FieldInfo field, string name, int line)
        {
            known.Add(called.Kind, name);
            known.Add(Hashed, name);
            if (!first.TryAdd((field, name), line) && !called.Often)
                problems.Add(new Place(file, line), "table", $"{name} stands in line {first[(field, name)]} already");
        }

        void Add(string kind, IEnumerable<string> names)
        {
            foreach (string name in names)
                known.Add(kind, name);
        }

        // Empty names ask for nothing. The row must be the one that the RecordTable knows, since
        // its line is looked up by it.
        void Name(Record row, string kind, params string[] names)
        {
            foreach (string name in names.Where(static name => name != ""))
                known.Want(kind, name, new Place(file, written.Lines[row]));
        }
    }
}
