namespace Qov;

// A battle's objects, hidden and shown as a whole: for a special skill's scene, and for stories.
public partial class PauseManager
{
    public void ActiveCharacterRoot(bool flag) => ActiveRoot(GameConst.CharacterRootName, flag);

    /// <summary>Bullets, and what actions have set up.</summary>
    public void ActiveActionObjectRoot(bool flag) => ActiveRoot(GameConst.ActionObjectRootName, flag);

    static void ActiveRoot(string name, bool flag) => GameSceneManager.Instance.GetSceneRootGameObject("Manager", name)?.Active = flag;
}
