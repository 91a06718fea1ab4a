/*
 * Gives the sound manager its singleton behaviour through the base class alone.
 */
using GwSystem.GwFrameWork;

namespace GwSystem.GwSound;

public class SoundPlayerManager : HostedSingleton<SoundPlayerManager>;
