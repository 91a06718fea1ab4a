using System.Numerics;

namespace Qov.AI;

/// <summary>What the minds of other players' characters in a clan's town are told.</summary>
public class QovAIBlackboard : BaseSingleton<QovAIBlackboard>
{
    public sealed class CharacterBlackboard
    {
        public Vector3 moveGoalPos { get; set; }

        /// <summary>0 or more: it is to react, once.</summary>
        public int actionId { get; set; }
    }

    readonly Dictionary<ObjectHandle, CharacterBlackboard> characterBlackboardTable = [];

    /// <summary>It is there from its first use on.</summary>
    public CharacterBlackboard GetCharacterBlackboard(ObjectHandle handle)
    {
        if (!characterBlackboardTable.TryGetValue(handle, out var board))
            characterBlackboardTable.Add(handle, board = new());
        return board;
    }

    public void SetCharacterBlackboard(ObjectHandle handle, Vector3 goal) => GetCharacterBlackboard(handle).moveGoalPos = goal;
    public void SetCharacterBlackboard(ObjectHandle handle, int actionId) => GetCharacterBlackboard(handle).actionId = actionId;
    public void ClaerCharacterBlackboard() => characterBlackboardTable.Clear();
}
