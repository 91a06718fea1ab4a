namespace Qov.dtbattle;

/// <summary>Lists of records that are taken down anew each turn: those of the last one are filled again.</summary>
static class RecordLists
{
    extension<T>(List<T> records) where T : new()
    {
        /// <summary>The record at this place; a new one behind the last.</summary>
        public T Need(int place)
        {
            if (place == records.Count)
                records.Add(new());
            return records[place];
        }

        /// <summary>There are no more than these.</summary>
        public void EndAt(int count) => records.RemoveRange(count, records.Count - count);
    }

    extension<T>(List<T> records) where T : class, new()
    {
        /// <summary>The record at this place; one of the spare ones behind the last.</summary>
        public T Need(int place, Stock<T> spare)
        {
            if (place == records.Count)
                records.Add(spare.Take());
            return records[place];
        }

        /// <summary>There are no more than these.</summary>
        public void EndAt(int count, Stock<T> spare)
        {
            for (int i = count; i < records.Count; i++)
                spare.Return(records[i]);
            records.EndAt(count);
        }
    }
}
