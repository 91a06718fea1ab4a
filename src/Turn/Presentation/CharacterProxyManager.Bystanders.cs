namespace Qov.dtbattle;

// Who only stands by isn't seen while somebody uses his skill.
public partial class CharacterProxyManager
{
    readonly List<ObjectHandle> bystanders = new(MostInATeam * 2);

    /// <summary>Who has hidden them.</summary>
    ObjectHandle OtherVisibledHandle;

    /// <summary>Hides all but the user and his targets. They come back with what somebody else does next.</summary>
    public void SetOtherVisibled(ObjectHandle user, bool visible)
    {
        if (visible && (!OtherVisibledHandle.Valid || OtherVisibledHandle == user))
            return;
        foreach (var handle in bystanders)
            GetCharacterProxy(handle)?.GetCharacterObject()?.PopVisibility();
        bystanders.Clear();
        OtherVisibledHandle = default;
        if (visible || GetCharacterProxy(user) is not { } proxy)
            return;
        OtherVisibledHandle = user;
        foreach (var team in (ReadOnlySpan<TeamType>)[TeamType.Player, TeamType.Enemy])
            foreach (var handle in Front(team))
                if (handle != user && !proxy.CurrentSkillTargetList.Contains(handle)
                    && GetCharacterProxy(handle)?.GetCharacterObject() is { } model)
                {
                    model.PushVisibility(false);
                    bystanders.Add(handle);
                }
    }
}
