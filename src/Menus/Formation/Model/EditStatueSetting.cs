/*
 * Keeps the edited state of one team place and turns it into records for the server and for a
 * TeamInfo. Slots are entries found by seq: GetEditMindInfo and GetEditAssistInfo make a missing
 * one, so writing goes through them, while MindIn and AssistIn only look. Statue and slots change
 * independently, so whoever puts in another statue runs CheckEquipMind afterwards to drop what no
 * longer fits. IsSame compares two such states, and ToRequest and ToStatueSetting build new
 * records from the slots that are filled. Statues and minds are held by reference, also in copies
 * of a place.
 */
namespace Qov;

public partial class FormationSceneManager
{
    /// <summary>A place in a team that is being changed: a statue, its minds, its assists. It may be empty and still have them.</summary>
    public sealed class EditStatueSetting
    {
        /// <summary>
        /// Kept beside statueInfo, not derived from it, so whatever sets one must set the other, as
        /// SetStatueInfo, RemoveMember and the copy do.
        /// </summary>
        public int statueuId { get; private set; }
        public StatueInfo? statueInfo { get; private set; }

        /// <summary>An entry for each slot that was ever used, in no order. One that was emptied stays, without a mind.</summary>
        public List<EditMindInfo> equipMindList { get; } = [];

        public List<EditAssistInfo> assistStatueList { get; } = [];

        public EditStatueSetting() { }

        public EditStatueSetting(EditStatueSetting other) => CopyEditStatueSetting(other);

        public bool IsEmpty => statueuId == GameConst.InvalidStatueUID;

        public void SetStatueInfo(StatueInfo statue)
        {
            statueuId = statue.statueuId;
            statueInfo = statue;
        }

        /// <summary>
        /// Clears first, so that slots which the source lacks don't survive. The source must
        /// therefore be another object: a place copied onto itself would end up empty. Entries are
        /// made anew under the same numbers, so emptying a slot in one place doesn't reach the
        /// other.
        /// </summary>
        public void CopyEditStatueSetting(EditStatueSetting source)
        {
            Clear();
            statueuId = source.statueuId;
            statueInfo = source.statueInfo;
            foreach (var mind in source.equipMindList)
                GetEditMindInfo(mind.seq).SetMindInfo(mind.mindInfo);
            foreach (var assist in source.assistStatueList)
                GetEditAssistInfo(assist.seq).SetStatueInfo(assist.statueInfo);
        }

        // Taking away

        public void RemoveMember()
        {
            statueuId = GameConst.InvalidStatueUID;
            statueInfo = null;
        }
        public void RemoveMind() => equipMindList.Clear();
        public void RemoveAssistStatue() => assistStatueList.Clear();
        /// <summary>
        /// Empties the first slot that holds this statue but keeps its entry, unlike the overload
        /// without a uid, which drops the entries. A uid that isn't there changes nothing.
        /// </summary>
        public void RemoveAssistStatue(int uid) => assistStatueList.Find(assist => assist.IsValid && assist.statueuId == uid)?.Remove();

        public void Clear()
        {
            RemoveMember();
            RemoveMind();
            RemoveAssistStatue();
        }

        // Slots, by their numbers

        public EditMindInfo GetEditMindInfo(int seq)
        {
            if (equipMindList.Find(mind => mind.seq == seq) is { } known)
                return known;
            // Merely asking for a slot adds its entry. The search above keeps seq unique, which
            // the lookups by Find rely on.
            var added = new EditMindInfo { seq = seq };
            equipMindList.Add(added);
            return added;
        }

        public EditAssistInfo GetEditAssistInfo(int seq)
        {
            if (assistStatueList.Find(assist => assist.seq == seq) is { } known)
                return known;
            var added = new EditAssistInfo { seq = seq };
            assistStatueList.Add(added);
            return added;
        }

        // The same without making an entry

        public MindInfo? GetMindIn(int seq) => equipMindList.Find(mind => mind.seq == seq)?.mindInfo;
        /// <summary>
        /// A missing entry and an emptied one both give the invalid uid, so IsSame takes them as
        /// equal.
        /// </summary>
        public int MindIn(int seq) => GetMindIn(seq)?.minduId ?? GameConst.InvalidMindUID;

        public StatueInfo? GetAssistIn(int seq) => assistStatueList.Find(assist => assist.seq == seq)?.statueInfo;
        public int AssistIn(int seq) => GetAssistIn(seq)?.statueuId ?? GameConst.InvalidStatueUID;

        public int GetEditMindCount(string mindId) => equipMindList.Count(mind => mind.IsValid && mind.mindId == mindId);
        /// <summary>
        /// The cost of the minds that are in, not the room for them, which is the statue's
        /// mindCapacity. An emptied slot adds 0.
        /// </summary>
        public int GetEquipMindCapacity() => equipMindList.Sum(static mind => mind.mindInfo?.cost ?? 0);

        /// <summary>
        /// After the statue has changed: takes off the minds that it can't carry, and then, from the last slot on, those that are too
        /// much for it. True if there were any.
        /// </summary>
        public bool CheckEquipMind()
        {
            if (statueInfo is not { } statue)
                return false;
            // FindAll makes its own list before anything is taken off, so its Count still tells at
            // the end how many went.
            var unfit = equipMindList.FindAll(mind => mind.IsValid && !GameConst.IsEnableEquipMind(statue, mind.mindInfo));
            unfit.ForEach(static mind => mind.Remove());
            // Has to be read between the two steps: the unfit minds no longer cost anything, and
            // the loop hasn't brought the sum down yet.
            bool isTooMuch = GetEquipMindCapacity() > statue.mindCapacity;
            // The sum is taken again before each removal, so this stops once the rest fits. With a
            // capacity of 10 and costs of 4, 5 and 3 in slots 1 to 3, the sum is 12: slot 3 goes,
            // 9 is left, and slots 2 and 1 stay.
            foreach (var mind in equipMindList.OrderByDescending(static mind => mind.seq))
                if (GetEquipMindCapacity() > statue.mindCapacity)
                    mind.Remove();
            return unfit.Count > 0 || isTooMuch;
        }

        /// <summary>
        /// Goes by slot number from 1 on, not by position in the lists, so the order of entries
        /// doesn't matter. Only uids count; other differences within a mind or statue don't show.
        /// </summary>
        public bool IsSame(EditStatueSetting other) =>
            statueuId == other.statueuId
            && Enumerable.Range(1, GameConst.MaxEquipMindNum).All(seq => MindIn(seq) == other.MindIn(seq))
            && Enumerable.Range(1, GameConst.MaxEquipAssistNum).All(seq => AssistIn(seq) == other.AssistIn(seq));

        IEnumerable<EditMindInfo> Minds => equipMindList.Where(static mind => mind.IsValid);
        IEnumerable<EditAssistInfo> Assists => assistStatueList.Where(static assist => assist.IsValid);

        /// <summary>As the server is asked to keep it.</summary>
        public EquipStatueSetting ToRequest() => new()
        {
            statueuId = statueuId,
            equipMindList = [.. Minds.Select(static mind => new MultiEquipMindReqInfo { equipSeq = mind.seq, minduId = mind.minduId })],
            assistStatueList =
                [.. Assists.Select(static assist => new MultiEquipStatueReqInfo { equipSeq = assist.seq, statueuId = assist.statueuId })],
        };

        public StatueSetting ToStatueSetting() => new()
        {
            statueuId = statueuId,
            statueInfo = statueInfo,
            equipMindList = [.. Minds.Select(static slot => With(new EquipMindInfo(), slot.mindInfo, mind => mind.seq = slot.seq))],
            mindLinkList = MindLinkTable.Among([.. Minds.Select(static slot => slot.mindInfo!)]),
            assistStatueList =
                [.. Assists.Select(static slot => With(new AssistStatueEquipInfo(), slot.statueInfo, assist => assist.seq = slot.seq))],
        };

        /// <summary>
        /// The change runs after the copy, so the slot's seq stands whatever the copy wrote. The
        /// record handed in is itself changed and returned, so it should be a new one.
        /// </summary>
        static T With<T>(T record, object? source, Action<T> change) where T : Record
        {
            CopyUtil.Copy(record, source);
            change(record);
            return record;
        }
    }

    /// <summary>A slot for a mind.</summary>
    public sealed class EditMindInfo
    {
        public int seq { get; init; }
        public MindInfo? mindInfo { get; private set; }

        public bool IsValid => mindInfo is not null;
        public int minduId => mindInfo?.minduId ?? GameConst.InvalidMindUID;
        public string mindId => mindInfo?.mindId ?? "";

        /// <summary>
        /// A mind that is invalid or has no real uid empties the slot, even if a good one was in
        /// it, so IsValid needs only the null check.
        /// </summary>
        public void SetMindInfo(MindInfo? mind) =>
            mindInfo = mind is { IsValid: true, minduId: not GameConst.InvalidMindUID } ? mind : null;
        public void Remove() => mindInfo = null;
    }

    /// <summary>A slot for an assist.</summary>
    public sealed class EditAssistInfo
    {
        public int seq { get; init; }
        public StatueInfo? statueInfo { get; private set; }

        public bool IsValid => statueInfo is not null;
        public int statueuId => statueInfo?.statueuId ?? GameConst.InvalidStatueUID;
        public bool IsLeader => seq == GameConst.LeaderAssistStatueSeqNum;

        public void SetStatueInfo(StatueInfo? statue) =>
            statueInfo = statue is { IsValid: true, statueuId: not GameConst.InvalidStatueUID } ? statue : null;
        public void Remove() => statueInfo = null;
    }
}
