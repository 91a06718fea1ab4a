/*
 * Fetches the statue, mind, item and glossary books, with one pair of request and response for
 * each. A request declares no fields and is told apart by its path; the reply is read into a list
 * of entries whose nested type belongs to that book. Keys that are missing or null leave the
 * initial values, so a list stays empty instead of becoming null.
 */
namespace Qov;

/// <summary>The statue book.</summary>
public partial class StatueBookRequest() : RequestParam<StatueBookResponse>("/book/statue_list");

public partial class StatueBookResponse : BookResponseParamBase
{
    public int encountNum;
    public List<Statue> statueList = [];

    public partial class Statue : Record
    {
        public string statueListId = "", statueId = "";
        /// <summary>
        /// Null when the reply leaves one out, so check each before use.
        /// </summary>
        public BaseStatueInfo? statueInfoLvMin, statueInfoLvMax, statueInfoTreeMax;
        public int encountFlg;
    }
}

/// <summary>The mind book.</summary>
public partial class MindBookRequest() : RequestParam<MindBookResponse>("/book/mind_list");

public partial class MindBookResponse : BookResponseParamBase
{
    public int encountNum;
    public List<Mind> mindList = [];

    public partial class Mind : Record
    {
        public string mindListId = "", mindId = "";
        public BaseMindInfo? mindInfoLvMin, mindInfoLvMax;
        public int encountFlg;
    }
}

/// <summary>The item book.</summary>
public partial class ItemBookRequest() : RequestParam<ItemBookResponse>("/book/item_list");

public partial class ItemBookResponse : BookResponseParamBase
{
    public int allNum;
    public List<Item> itemList = [];

    public partial class Item : Record
    {
        /// <summary>
        /// itemId is text here but a number in ItemInfo, and icon is the other way round, so
        /// neither compares directly.
        /// </summary>
        public string itemDictionaryId = "", itemId = "", name = "";
        public int icon, bg, flame, type;
        public string itemDetailText = "";
    }
}

/// <summary>The glossary (no sender).</summary>
public partial class TermBookRequest() : RequestParam<TermBookResponse>("/book/yogo_list");

public partial class TermBookResponse : BookResponseParamBase
{
    public int allNum;
    public List<Yogo> yogoList = [];

    public partial class Yogo : Record { public string yogoId = "", yogoTitle = "", yogoTitleYomi = "", yogoText = "", yogoPicture = ""; }
}

/// <summary>
/// By the field order of Record, fields added here would go before those of each book.
/// </summary>
public abstract class BookResponseParamBase : ResponseParamBase;
