/*
 * Answers the calls for an area's hazards without creating or keeping anything.
 * ReplaceLoadMapGimmickResource returns null, not an empty enumerator, so callers must check
 * before stepping through it.
 */
using System.Collections;

namespace Qov;

/// <summary>The hazards of an area.</summary>
public class MapGimmickObjectManager : BaseSingleton<MapGimmickObjectManager>
{
    public IEnumerator? ReplaceLoadMapGimmickResource(MapGimmickInfo? mapGimmickInfo) => null;
    public void CreateMapGimmick(MapGimmickInfo? mapGimmickInfo) { }
    public void DisposeMapGimmick() { }
    public void OnBattleTimeBackAllObject(Action<CharacterObject> eventFunc) { }
    public void Clean() { }
}
