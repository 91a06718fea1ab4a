namespace Qov;

/// <summary>
/// The entries of a reward of mixed kinds by one index: statues, then minds, then items. Clan objects have no picture and no
/// place in it.
/// </summary>
public static class ItemSetEntries
{
    extension(ItemSetInfo set)
    {
        /// <summary>Loads an entry's picture into the target.</summary>
        public void LoadResource(SceneObject? target, int index)
        {
            if (target is not null && set.Picture(index) is var (pool, asset))
                CommonUIManager.Instance.LoadResource(pool, target, asset);
        }

        /// <summary>Takes it off again.</summary>
        public void UnLoadResource(SceneObject? target, int index)
        {
            if (target is not null && set.Picture(index) is var (pool, asset))
                CommonUIManager.Instance.RemoveResource(pool, target, asset);
        }

        public string GetItemNameTextLabel(int index) => set.Entry(index) switch
        {
            StatueInfo statue => statue.name,
            MindInfo mind => mind.name,
            ItemInfo item => item.name,
            _ => "",
        };

        /// <summary>A statue or mind is one; an item as many as it says.</summary>
        public int GetItemCount(int index) => set.Entry(index) switch
        {
            null => 0,
            ItemInfo item => item.count,
            _ => 1,
        };

        /// <summary>Shows a count above 1; otherwise the box stays as it is.</summary>
        public void SetItemCount(GwBaseTextBoxScript? box, int index)
        {
            int count = set.GetItemCount(index);
            if (box is null || count <= 1)
                return;
            box.Object.Active = true;
            box.SetIntegerText(count, 0);
        }

        /// <summary>An entry's picture and the pool that has it.</summary>
        public (ImagePoolType Pool, string Asset)? Picture(int index) => set.Entry(index) switch
        {
            StatueInfo statue => (ImagePoolType.StatueThumnail, ResourceConst.GetStatueThumnailAssetName(statue.statueId)),
            MindInfo mind => (ImagePoolType.MindThumnail, ResourceConst.GetMindThumnailAssetName(mind.mindId)),
            ItemInfo item => (ImagePoolType.ItemThumnail, ResourceConst.GetItemThumnailAssetName(item.itemId)),
            _ => null,
        };

        Record? Entry(int index)
        {
            if (index < 0)
                return null;
            if (index < set.statueList.Count)
                return set.statueList[index];
            index -= set.statueList.Count;
            if (index < set.mindList.Count)
                return set.mindList[index];
            index -= set.mindList.Count;
            return index < set.itemList.Count ? set.itemList[index] : null;
        }
    }
}
