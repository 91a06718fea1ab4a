namespace Qov;

/// <summary>By what a list of statues or minds can be sorted; its text is "SORT_" and the number.</summary>
public enum SortType
{
    None = 0, Obtain = 1, Name = 2, Level = 3, Rarelity = 4, Cost = 5, Attack = 6, Defense = 7, Hp = 8, StockCount = 9, Convergence = 10,
    StatueType = 11, MindType = 12, AppearedPart = 13, Kiv = 14, TotalPower = 15,
}

public enum SortOrderType { Ascending, Descending }
