/*
 * Chooses a mind's next behaviour by weighted lots and starts it. Bind loads the tables for one
 * kind of mind. DoToplogic then has Draw roll twice, first for a behaviour kind that suits the
 * situation, then for an action name within it, and installs the template of that name. A draw
 * needs a successful Bind before it.
 */
namespace Qov.AI;

// What it does next.
public partial class QovAIController
{
    const string TriggerPoint = "TriggerPoint";

    readonly Random rand = new(0);
    readonly AIDataBehaviour.LogicData?[] dataBehaviour = new AIDataBehaviour.LogicData?[(int)TemplateType.Max];
    AIDataLogic.Param? dataLogic;
    public AIDataType.Param? dataType { get; private set; }

    bool Bind(int aiid)
    {
        var data = AIDataManager.Instance;
        // Every lookup that can fail comes before the first assignment, so a failed bind leaves
        // the former kind whole.
        if (!data.IsVaild || data.GetDataType(aiid) is not { } type || data.GetDataLogic(type.logicName) is not { } logic)
            return false;
        dataType = type;
        dataLogic = logic;
        for (int kind = 0; kind < dataBehaviour.Length; kind++)
            dataBehaviour[kind] = data.GetDataBehaviour(kind, type.behaviourTemplate.ElementAtOrDefault(kind));
        return true;
    }

    /// <summary>Its kind has an answer to this situation.</summary>
    public bool Knows(LogicType situation) => dataLogic?.probability.ElementAtOrDefault((int)situation)?.value.Sum() > 0;

    /// <summary>Draws the next behaviour and begins it.</summary>
    public void DoToplogic(LogicType situation)
    {
        string name = situation == LogicType.TrrigerPoint ? TriggerPoint : Draw((int)situation);
        // The machine stands still while its template is exchanged, and is kicked only once it
        // runs again.
        BehaviourFSM.Runs = false;
        BehaviourFSM.Label = name;
        BehaviourFSM.Install(AIDataManager.Instance.GetTemplate(name == TriggerPoint ? AIDataManager.TriggerPointTemplate : name));
        BehaviourFSM.Runs = true;
        BehaviourFSM.SendEvent(KickEvent);
    }

    string Draw(int situation)
    {
        // Shares that add up to less than 100 can leave the roll without a hit; kind 0 then steps
        // in.
        int kind = Math.Max(0, Pick(dataLogic!.probability[situation].value, static share => share));
        var items = dataBehaviour[kind]?.Situation[situation].Item ?? [];
        int chosen = Pick(items, static item => item.Probability);
        return chosen < 0 ? "" : items[chosen].ActionName;
    }

    /// <summary>Where a roll of a hundred falls; -1 beyond all shares.</summary>
    int Pick<T>(IList<T> items, Func<T, int> share)
    {
        // With shares 30 and 50, a roll of 45 leaves 15, then -35: index 1. A roll of 85 ends at
        // 5: -1.
        int roll = rand.Range(0, 99);
        for (int i = 0; i < items.Count; i++)
            if ((roll -= share(items[i])) < 0)
                return i;
        return -1;
    }
}
