/*
 * Walks the members of one team and then of a second one. A foreach over the struct binds to its
 * own Enumerator and allocates nothing, while callers who come through the interface get a
 * compiler-made iterator on the heap.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>The members of a team and then those of another one. To go through them takes no memory.</summary>
public readonly struct TeamMembers(TeamInfo? team, TeamInfo? next, bool includeAssist) : IEnumerable<TeamCharacterInfo>
{
    public Enumerator GetEnumerator() => new(team, next, includeAssist);

    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<TeamCharacterInfo>)this).GetEnumerator();

    IEnumerator<TeamCharacterInfo> IEnumerable<TeamCharacterInfo>.GetEnumerator()
    {
        foreach (var member in this)
            yield return member;
    }

    public struct Enumerator(TeamInfo? team, TeamInfo? next, bool includeAssist)
    {
        int at = -1;

        public readonly TeamCharacterInfo Current => at < team!.TeamNum ? team.characterList[at] : team.assistCharacter!;

        public bool MoveNext()
        {
            while (team is not null)
            {
                at++;
                // With a TeamNum of 3, at runs through 0, 1 and 2, and 3 stands for the assist.
                // After that the second team starts again from 0.
                if (at < team.TeamNum || (at == team.TeamNum && includeAssist && team.assistCharacter is not null))
                    return true;
                team = next;
                next = null;
                at = -1;
            }
            return false;
        }
    }
}
