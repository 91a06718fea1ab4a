/*
 * Provides one shared LoadUIManager through BaseSingleton, adding no members.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class LoadUIManager : BaseSingleton<LoadUIManager>;
