/*
 * Declares LoadEndFunc, a callback type without arguments or result.
 */
namespace GwSystem.GwFrameWork;

public class LoadSceneSet
{
    public delegate void LoadEndFunc();
}
