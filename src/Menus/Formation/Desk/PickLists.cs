namespace Qov;

/// <summary>What the lists of formation have in common. What is picked isn't theirs: <see cref="FormationSceneManager"/> has it.</summary>
static class PickLists
{
    extension<INFO, APPEND>(SelectUIController<INFO, APPEND> list) where INFO : class where APPEND : ThumbnailAppendBase, new()
    {
        /// <param name="setting">Keeps how the player sorts.</param>
        /// <param name="tap">Gets what was tapped, and whether it is picked now. None for the thumbnail that empties a place.</param>
        public void Listen(SortSetting setting, Action<INFO?, bool> tap)
        {
            list.onClickThumnail = (_, index, isPicked, _) => tap(list.GetCommonInfo(index), isPicked);
            list.onChangedAnySort = () => setting.Remember(list);
        }

        /// <summary>Marks anew what can be chosen.</summary>
        /// <param name="isPicked">Something of the list still is.</param>
        public void Redraw(bool isPicked)
        {
            if (!isPicked)
                list.ResetSelectThumbnail();
            list.UpdateThumbnailAppendMap();
            list.RePaint(false);
        }
    }
}
