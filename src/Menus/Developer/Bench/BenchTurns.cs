using System.Collections;
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov;

/// <summary>The bench's statue as it is where turns are taken: commands lead it, without a battle.</summary>
sealed class BenchTurns(int statue, Vector3 place)
{
    readonly dtbattle.TeamCharacterInfo member = new()
    {
        handle = dtbattle.TeamManager.CreateHandle(),
        attribute = dtbattle.InTeamAttribute.Leader,
        statueInfo = BattleBench.SettingsOf(statue).statueInfo!,
    };

    dtbattle.CharacterObject? model;

    public StateMachine? Machine => model?.Get<StateMachine>();
    public AnimatorController? Animator => model?.Get<AnimatorController>();

    public IEnumerator Come()
    {
        yield return Send(LoadCharaResource);
        yield return Send(CreateHomeCharacter);
        yield return Send(SetupCharacter);
        GoBack();
    }

    IEnumerator Send(dtbattle.CharacterProxyEventType type) =>
        dtbattle.BattleProxy.SendAndWaitEventToCharacterProxy(type, new dtbattle.CharacterLoadCommand
        {
            personalSituationIdList = [statue],
            statueInfoList = [member],
            callbackFunc = made => model = made,
        });

    public void GoBack() => model?.SetPose(place, Quaternion.Identity);

    public void Play(BenchSet set) => dtbattle.BattleProxy.SendEventToCharacterProxy(ActCharacterDirect,
        new dtbattle.BattleCharacterPlayCommand { handle = member.handle, hashString = HashString.Create(set.Name), intValue = set.Entry });

    public void Leave() => dtbattle.CharacterProxyManager.Instance?.Clean();
}
