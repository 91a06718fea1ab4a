using System.Collections;
using System.Globalization;
using GwSystem.GwIO;

namespace Qov;

/// <summary>A book of statues or of minds: how much of it the player has met. This device remembers how it was sorted.</summary>
public abstract partial class UnitDictionaryUIController : Component
{
    [Authored] BaseTextBox encountNumText, allNumText;

    readonly Thumbnails thumbnails = new();

    SortSetting Sorting { get; } = new();

    string SortingKey => $"{GetType().Name}_sorting";

    /// <summary>Asks for the book and shows it.</summary>
    protected abstract IEnumerator Load();

    protected override void OnFirstFrame()
    {
        bool isKept = int.TryParse(LocalStorageManager.Instance.Load<string>(SortingKey), CultureInfo.InvariantCulture, out int kept);
        Sorting.SetupWithResponseOnServer(isKept
            ? kept : SortSetting.EncodeServerSortParameter(SortOrderType.Descending, SortType.Rarelity));
        this.Open(Open());
    }

    IEnumerator Open()
    {
        yield return thumbnails.Prepare(100);
        yield return Load();
    }

    /// <param name="list">Shows the entries.</param>
    /// <param name="entries">All that there are.</param>
    /// <param name="met">How many of them the player has met.</param>
    /// <param name="scene">By what they can be sorted.</param>
    /// <param name="pool">Where their pictures are.</param>
    /// <param name="tell">Tells more about one, if it can.</param>
    protected void Show<INFO, APPEND>(SelectUIController<INFO, APPEND> list, List<INFO> entries, int met,
        SortUIController.SortSceneType scene, ImagePoolType pool,
        Action<INFO> tell) where INFO : class where APPEND : ThumbnailAppendBase, new()
    {
        encountNumText.SetIntegerText(met);
        allNumText.SetIntegerText(entries.Count);
        list.Initialize(entries, scene, Sorting.sortOrderType, Sorting.sortType, null, pool);
        list.onChangedAnySort = () => Remember(list.GetSortOrderType(), list.GetSortType());
        list.onClickThumnail = list.onLongPressThumnail = (_, index, _, _) =>
        {
            list.ResetSelectThumbnail();
            if (list.GetCommonInfo(index) is { } entry)
                tell(entry);
        };
    }

    void Remember(SortOrderType order, SortType sort) =>
        LocalStorageManager.Instance.Save(SortingKey,
            SortSetting.EncodeServerSortParameter(order, sort).ToString(CultureInfo.InvariantCulture));

    protected override void OnDestroyed() => thumbnails.Release();
}
