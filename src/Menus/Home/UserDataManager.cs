namespace Qov;

public class UserDataManager : BaseSingleton<UserDataManager>;
