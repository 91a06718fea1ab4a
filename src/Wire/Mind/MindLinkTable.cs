namespace Qov;

/// <summary>Minds that belong together: whoever carries two of them or more gains something, in battles by hand.</summary>
public sealed partial class MindLinkTable : Record
{
    public sealed partial class Param : Record
    {
        const int Fewest = 2;

        [Plain] public string mindLinkId = "";
        [Names("mind")] public List<string> minds = [];
        [Names("ability")] public string abilityId = "";
        public int abilityLevel = 1;

        /// <summary>Null if these minds don't wake it.</summary>
        public MindLinkInfo? Among(IEnumerable<MindInfo> carried)
        {
            var linked = carried.Where(mind => minds.Contains(mind.mindId)).Select(static mind => mind.minduId).ToList();
            return linked.Count < Fewest ? null : new()
            {
                mindLinkId = mindLinkId,
                dataList = linked,
                abilityInfo = new() { abilityId = abilityId, abilityLevel = abilityLevel },
            };
        }
    }

    static List<Param> links = [];

    public List<Param> paramList = [];

    [MasterTable]
    public static void Use(MindLinkTable table) => links = table.paramList;

    /// <summary>What a member's minds do together.</summary>
    public static List<MindLinkInfo> Among(IReadOnlyCollection<MindInfo> carried) => Among(links, carried);

    public static List<MindLinkInfo> Among(IEnumerable<Param> links, IReadOnlyCollection<MindInfo> carried) =>
        [.. links.Select(link => link.Among(carried)).OfType<MindLinkInfo>()];
}
