using GwSystem.GwFrameWork;

namespace Qov;

public class ResourceDownloadManager : BaseSingleton<ResourceDownloadManager>;
