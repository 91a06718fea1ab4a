using System.Numerics;

namespace Qov;

/// <summary>Lets effects fly to goals that may move, such as a coin to its purse.</summary>
public class EffectController : BaseSingleton<EffectController>
{
    readonly ObjectPoolManager<EffectInfo> effectInfoPool = new();
    readonly List<EffectInfo> removeEffectInfo = [];

    public override void Init() =>
        effectInfoPool.Init(10, NotEnoughMode.AutoIncreate, static () => new EffectInfo(), onReturn: static info => info.Reset());

    public override void Destroy() => effectInfoPool.Close();

    /// <param name="getGoalPosFunc">Tells from the next two places where the goal is now.</param>
    /// <param name="showTimeSec">How long the flight takes.</param>
    /// <param name="rot">Degrees.</param>
    /// <param name="goalCallbackFunc">Called once, on arrival.</param>
    public void StartEffect(string effectName, Vector3 startCameraPos, Vector3 startPos, Func<Vector3, Vector3, Vector3> getGoalPosFunc,
        Vector3 goalPosArg1, float showTimeSec, Vector3 rot, Vector3 scale, float speed = 1, Action<float>? goalCallbackFunc = null,
        float goalCallbackArg1 = 0) =>
        effectInfoPool.BorrowObject()!.Start(effectName, startCameraPos, startPos, getGoalPosFunc, goalPosArg1, showTimeSec, rot, scale,
            speed, goalCallbackFunc, goalCallbackArg1);

    public override void OnFrameEnd()
    {
        int count = effectInfoPool.GetUsedObjectNum(); // an arrival may start the next flight
        for (int i = 0; i < count; i++)
        {
            var info = effectInfoPool.GetUsedObjectList()[i];
            info.Update();
            if (info.isEnd)
                removeEffectInfo.Add(info);
        }
        foreach (var info in removeEffectInfo)
            effectInfoPool.ReturnObject(info);
        removeEffectInfo.Clear();
    }
}
