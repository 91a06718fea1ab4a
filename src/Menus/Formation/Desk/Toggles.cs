namespace Qov;

static class Toggles
{
    extension(BaseToggleGroup toggles)
    {
        /// <summary>Calls back with the number of the toggle that was switched on.</summary>
        public void OnChosen(Action<int> choose)
        {
            for (int i = 0; i < toggles.GetToggleListCount(); i++)
            {
                int number = i;
                toggles.AddListener(i, isOn =>
                {
                    if (isOn)
                        choose(number);
                });
            }
        }
    }
}
