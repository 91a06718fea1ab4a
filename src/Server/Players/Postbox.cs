namespace Qov.Server;

/// <summary>What comes while nobody is there to take it.</summary>
public static class Postbox
{
    extension(Call call)
    {
        /// <summary>Into the player's gift box, with a word about where it is from.</summary>
        public void Post(Reward reward, string comment) => call.Player.gifts.Add(new()
        {
            uid = call.Player.NewUid(),
            dataType = reward.dataType,
            dataId = reward.dataId,
            count = reward.count,
            comment = comment,
            got = call.Now,
        });
    }
}
