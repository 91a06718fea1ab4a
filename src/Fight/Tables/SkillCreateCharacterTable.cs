namespace Qov;

/// <summary>Whom skills call: a model for each kind, and what it is worth beside who has called it.</summary>
public sealed partial class SkillCreateCharacterTable : Record
{
    public sealed partial class SkillCreateCharacterParam : Record
    {
        public SkillCharacterType type;
        public string statueId = "", modelId = "";
        public int aiId;

        /// <summary>Percent.</summary>
        public int hpRate = 100, atkRate = 100, defRate = 100;

        /// <summary>Plays when he goes; 0 for nothing.</summary>
        public int disappearFrameEventId;
        public SkillCharacterOption option;

        /// <summary>Of skill_data_table: the plain attack, two skills, two special ones; and those that minds teach.</summary>
        public List<string> skillParam = [], mindSkillParam = [];

        /// <summary>Without a model of its own it looks as its caller does, whatever stone he is of.</summary>
        public bool IsReflection => modelId == "";
    }

    /// <summary>Of what the caller has. Never nothing.</summary>
    public static int Share(long value, int percent) =>
        percent == 100 ? (int)value : (int)Math.Max(1, MathF.Round(value * percent * 0.01f));

    static SkillCreateCharacterTable? current;

    public List<SkillCreateCharacterParam> param = [];

    [MasterTable]
    public static void Use(SkillCreateCharacterTable table) => current = table;

    public static SkillCreateCharacterParam? GetParameter(SkillCharacterType type)
    {
        for (int i = 0; i < current?.param.Count; i++)
            if (current.param[i].type == type)
                return current.param[i];
        return null;
    }
}
