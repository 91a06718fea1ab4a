/*
 * Shows every entry of the item book with the number that the player owns. Load fetches the book
 * and the player's items one after the other through Books.Ask, prepares the thumbnails, and only
 * then fills the list, whose rows look up their count by item id.
 */
using System.Collections;
using System.Globalization;

namespace Qov;

/// <summary>The book of things: what there is, and how many of it the player has.</summary>
public partial class ItemDictionaryUIController : Component
{
    [Authored] BaseScrollRectController scrollRect;

    readonly Thumbnails thumbnails = new();

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        // Both stay empty if their request fails: then the book has no rows, or all counts are 0.
        List<ItemBookResponse.Item> book = [];
        List<ItemInfo> owned = [];
        yield return Books.Ask(new ItemBookRequest(), reply => book = reply.itemList);
        yield return Books.Ask(new ItemListRequest(), reply => owned = reply.itemList);
        yield return thumbnails.Prepare(100);
        // The server sends owned ids as numbers but the book's as text, so 12 becomes "12" here.
        // If an id comes twice, the first count stands; one that is missing counts as 0.
        var counts = new Dictionary<string, int>();
        foreach (var item in owned)
            counts.TryAdd(item.itemId.ToString(CultureInfo.InvariantCulture), item.count);
        scrollRect.loadThumnail = (row, index) =>
        {
            var entry = book[index];
            row.Get<ItemDictionaryBannerController>()?.Show(entry, counts.GetValueOrDefault(entry.itemId));
        };
        scrollRect.Init(book.Count);
    }
}

/// <summary>A thing in the book.</summary>
public partial class ItemDictionaryBannerController : Component
{
    [Authored] BaseTextBox nameText, countText, detailText;
    [Authored] BaseImgScript picture;

    public void Show(ItemBookResponse.Item entry, int count)
    {
        nameText.SetTextLabel(entry.name);
        countText.SetIntegerText(count);
        detailText.SetTextLabel(entry.itemDetailText);
        // Only plain digits pass. With any other id the picture is left untouched.
        if (int.TryParse(entry.itemId, NumberStyles.None, CultureInfo.InvariantCulture, out int item))
            DisplayItemInfo.Of(item).Show(picture);
    }
}
