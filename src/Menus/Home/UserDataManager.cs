using GwSystem.GwFrameWork;

namespace Qov;

public class UserDataManager : BaseSingleton<UserDataManager>;
