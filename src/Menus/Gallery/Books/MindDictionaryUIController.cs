using System.Collections;

namespace Qov;

/// <summary>The book of minds. A tap on one that the player has met tells all about it.</summary>
public partial class MindDictionaryUIController : UnitDictionaryUIController
{
    [Authored] DictionaryMindSelectUI mindSelect;

    protected override IEnumerator Load() => Books.Ask(new MindBookRequest(), book =>
        Show(mindSelect, book.mindList, book.encountNum, SortUIController.SortSceneType.MindDictionary, ImagePoolType.MindThumnail,
            static entry =>
        {
            if (entry is { encountFlg: > 0, mindInfoLvMax: { } mind })
                UnitInfoUIController.Show(mind);
        }));

    protected override void OnDestroyed()
    {
        mindSelect.Destroy();
        base.OnDestroyed();
    }
}
