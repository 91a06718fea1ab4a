using GwSystem.GwIO;

namespace Qov.AI;

/// <summary>All that minds are made of, for the whole run: kinds, lotteries, behaviours.</summary>
public class AIDataManager : BaseSingleton<AIDataManager>
{
    public const string SituationTemplate = "AITemplateSituation", TriggerPointTemplate = "AIBehaviourMoveTriggerPoint";
    public const string TownTemplate = "AIClanHome";
    public const string MachinesAsset = "AITemplates";

    const string Folder = "Assets/Resources/Common/AI/";

    readonly Dictionary<string, MachineTemplate> templateList = new(StringComparer.OrdinalIgnoreCase);
    AIDataType? dataAIType;
    AIDataLogic? dataAILogic;
    AIDataBehaviour? dataAIBehaviour;

    /// <summary>They are loaded.</summary>
    public bool IsVaild { get; private set; }

    public static void Register()
    {
        AuthoredFile.Register<AIDataType>();
        AuthoredFile.Register<AIDataLogic>();
        AuthoredFile.Register<AIDataBehaviour>();
        MasterTables.Steps.Add(45, "minds", static () => Instance.Setup());
    }

    /// <summary>Takes them anew; characters that are there keep theirs.</summary>
    public void Setup()
    {
        Remove();
        Use(Load<AIDataType>("AIType"), Load<AIDataLogic>("AITopLogic"), Load<AIDataBehaviour>("AIBehaviourData"),
            Load<ActionSetSet>(MachinesAsset)?.actionSetList ?? []);
    }

    public void Use(AIDataType? types, AIDataLogic? logics, AIDataBehaviour? behaviours, MachineTemplate[] machines)
    {
        dataAIType = types;
        dataAILogic = logics;
        dataAIBehaviour = behaviours;
        Take(new ActionSetSet(machines));
        IsVaild = true;
    }

    /// <summary>One part of it in place of the one that was there.</summary>
    public void Take(object part)
    {
        if (part is AIDataType types)
            dataAIType = types;
        else if (part is AIDataLogic logics)
            dataAILogic = logics;
        else if (part is AIDataBehaviour behaviours)
            dataAIBehaviour = behaviours;
        else if (part is ActionSetSet { actionSetList: var machines })
            foreach (var machine in machines)
                templateList[machine.Name] = machine;
    }

    static T? Load<T>(string name) where T : class =>
        ResourceManager.Instance.GetResources(ResourceConst.AiPackAssetBundleName, $"{Folder}{name}.asset") as T;

    void Remove()
    {
        IsVaild = false;
        dataAIType = null;
        dataAILogic = null;
        dataAIBehaviour = null;
        templateList.Clear();
    }

    /// <summary>The number of a kind whose name the content gives; -1 if there is none.</summary>
    public int GetAiId(string name) => dataAIType?.param.Find(type => type.logicName == name)?.aiId ?? -1;

    // Asked whenever somebody comes in

    public AIDataType.Param? GetDataType(int aiid)
    {
        foreach (var type in dataAIType?.param ?? [])
            if (type.aiId == aiid)
                return type;
        return null;
    }

    public AIDataLogic.Param? GetDataLogic(string logicName)
    {
        foreach (var logic in dataAILogic?.param ?? [])
            if (logic.logicName == logicName)
                return logic;
        return null;
    }

    public AIDataBehaviour.LogicData? GetDataBehaviour(int behaviour, int logic) =>
        dataAIBehaviour?.Table.ElementAtOrDefault(behaviour)?.Logic.ElementAtOrDefault(logic);

    /// <summary>So many minds can do the same at once without waiting for anything.</summary>
    public void Prepare(int minds)
    {
        const int Each = 8;
        foreach (var template in templateList.Values)
            template.Prepare(minds);
        StateMachine.PrepareVariables<float>(minds * Each);
        StateMachine.PrepareVariables<bool>(minds * Each);
        StateMachine.PrepareVariables<int>(minds * Each);
        StateMachine.PrepareVariables<System.Numerics.Vector3>(minds * Each);
        StateMachine.PrepareVariables<LogicType>(minds);
        StateMachine.PrepareVariables<SceneObject?>(minds);
    }

    /// <summary>Small and capital letters are the same.</summary>
    public MachineTemplate? GetTemplate(string name) => templateList.GetValueOrDefault(name);
}
