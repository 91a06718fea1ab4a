/*
 * Takes in the stage's commands and reports when each is done. PushEvent runs a handler's play
 * through Complete, or marks the command at once if there is neither a play nor an Until.
 * HandleStage expects an order: resources are loaded first, then figures are created from them,
 * then Setup initialises those that have a proxy and a model.
 */
using System.Collections;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

// Who comes onto the stage and leaves it. Commands work without a battle as well: the bench tries figures by them.
public partial class CharacterProxyManager
{
    readonly StatueLoads resources = new(BattleType.DTBattle);

    /// <summary>A command is complete when its figures have done it.</summary>
    public void PushEvent(CharacterProxyEventType type, CustomEventMessageData command)
    {
        // Use is read now, so End gets the number that held when the play began, even if it has
        // changed since.
        if (Handle(type, command) is { } play)
            HostComponent.Start(completing.With((play, command, command.Use)));
        else
            command.IsEventComplete = command.Until is null;
    }

    static IEnumerable Complete(Given<(IEnumerator Play, CustomEventMessageData Command, int Use)> given)
    {
        var (play, command, use) = given.Value;
        try
        {
            yield return play;
        }
        finally
        {
            // In a finally block, so that a play that throws or is broken off still ends its
            // command.
            command.End(use);
        }
    }

    /// <summary>
    /// Only loading and replacing take time and return a play; the rest is done on return, which
    /// null tells PushEvent.
    /// </summary>
    IEnumerator? HandleStage(CharacterProxyEventType type, CharacterLoadCommand command)
    {
        var statues = command.personalSituationIdList;
        switch (type)
        {
            case LoadCharaResource: return resources.Load(statues, command.loadResourceType);
            case ReplaceLoadCharaResource: return resources.Replace(statues, command.loadResourceType);
            case UnloadCharaRersource or UnLoadAllCharaResource:
                statues.ForEach(statue => resources.UnLoad(statue, command.loadResourceType));
                break;
            case CreateCharacter or CreateHomeCharacter:
                // GetAreaPosition measures from the pivot, so it is set before anybody is created.
                PivotPosition = command.pivotPos;
                // Voices are matched by index. With three members and two keys the third gets the
                // default key.
                for (int i = 0; i < command.statueInfoList.Count; i++)
                    Create(command.statueInfoList[i], command, command.cueSheetKeyList.ElementAtOrDefault(i));
                // Home figures are reported as soon as they are created; the others are reported
                // by Setup.
                if (type == CreateHomeCharacter)
                    foreach (var member in command.statueInfoList)
                        Tell(member, command);
                break;
            case SetupCharacter:
                foreach (var member in command.statueInfoList)
                    Setup(member, command);
                break;
        }
        return null;
    }

    void Create(TeamCharacterInfo member, CharacterLoadCommand command, StatueCueSheetKey voice)
    {
        var statue = member.statueInfo;
        CreateBody(member.handle, statue.personalSituationId, statue.ModelName(1), CharacterAttribute.Default, voice);
        if (member.subHandle.Valid && !command.isOnlyMain)
            CreateBody(member.subHandle, statue.personalSituationId, statue.ModelName(2), CharacterAttribute.Stand, voice);
    }

    void Setup(TeamCharacterInfo member, CharacterLoadCommand command)
    {
        foreach (var handle in (ObjectHandle[])[member.subHandle, member.handle])
        {
            // Passes over a handle that got no body, such as the second one of a member created
            // with isOnlyMain.
            if (GetCharacterProxy(handle) is not { } proxy || proxy.GetCharacterObject() is null)
                continue;
            proxy.Init(member.statueInfo);
            if (proxy.Attribute == CharacterAttribute.Stand)
                proxy.SetVisibility(false); // until her sets call it
            proxy.OnActionIdle();
        }
        Tell(member, command);
    }

    void Tell(TeamCharacterInfo member, CharacterLoadCommand command)
    {
        // One call for each model that exists, the main one first, so a member with two bodies is
        // reported twice.
        foreach (var handle in (ObjectHandle[])[member.handle, member.subHandle])
            if (GetObject(handle, ObjectType.Character) is CharacterObject model)
                command.callbackFunc?.Invoke(model);
    }
}
