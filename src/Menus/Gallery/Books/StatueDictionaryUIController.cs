using System.Collections;

namespace Qov;

/// <summary>The book of statues. A tap on one that the player has met tells all about it.</summary>
public partial class StatueDictionaryUIController : UnitDictionaryUIController
{
    [Authored] DictionaryStatueSelectUI statueSelect;

    protected override IEnumerator Load() => Books.Ask(new StatueBookRequest(), book =>
        Show(statueSelect, book.statueList, book.encountNum, SortUIController.SortSceneType.StatueDictionary, ImagePoolType.StatueThumnail,
            static entry =>
        {
            if (entry is { encountFlg: > 0, statueInfoLvMax: { } statue })
                UnitInfoUIController.Show(statue);
        }));

    protected override void OnDestroyed()
    {
        statueSelect.Destroy();
        base.OnDestroyed();
    }
}
