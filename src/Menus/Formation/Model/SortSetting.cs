namespace Qov;

/// <summary>How a list is sorted and narrowed down. The server keeps the order as one number: the key, and a bit for descending.</summary>
public sealed class SortSetting
{
    const int keyBits = 0xFF, orderBit = 24;

    public SortOrderType sortOrderType { get; set; }
    public SortType sortType { get; set; }
    public HashSet<SortFilterType> filterSet { get; } = [];

    /// <summary>What the server has, or will have once it has taken what was sent.</summary>
    public int onServerParameter { get; private set; }

    public bool IsDirtyOnServerParameter => CreateServerSortParameter() != (onServerParameter & (keyBits | 1 << orderBit));

    public void Reset(params ReadOnlySpan<SortFilterType> filters)
    {
        SetupWithResponseOnServer(0);
        SetFilterSet(filters);
    }

    public void SetFilterSet(params ReadOnlySpan<SortFilterType> filters)
    {
        filterSet.Clear();
        foreach (var filter in filters)
            filterSet.Add(filter);
    }

    public void SetupWithResponseOnServer(int parameter)
    {
        onServerParameter = parameter;
        sortType = (SortType)(parameter & keyBits);
        sortOrderType = (SortOrderType)(parameter >> orderBit & 1);
    }

    public int CreateServerSortParameter() => EncodeServerSortParameter(sortOrderType, sortType);

    public static int EncodeServerSortParameter(SortOrderType order, SortType key) => ((int)order & 1) << orderBit | (int)key & keyBits;

    /// <summary>As the player has sorted a list.</summary>
    public void Remember<INFO, APPEND>(SelectUIController<INFO, APPEND> list) where INFO : class where APPEND : ThumbnailAppendBase, new()
    {
        sortOrderType = list.GetSortOrderType();
        sortType = list.GetSortType();
        SetFilterSet([.. list.GetSortFilterSet()]);
    }

    public void MarkAsSaved() => onServerParameter = CreateServerSortParameter();
}
