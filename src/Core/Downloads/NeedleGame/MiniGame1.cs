namespace Qov;

// A second waiting game has its names and scene types reserved; it has no scenes yet.
public partial class MiniGame1Controller : Component;
public partial class MiniGame1CharaSelectController : Component;
public partial class MiniGame1ResultController : Component;
public partial class MiniGame1UIController : Component;
public class MiniGame1Info;
