/*
 * Offers one shared instance whose KillAllBullet returns without doing anything.
 */
namespace Qov;

public class BulletManager : BaseSingleton<BulletManager>
{
    public void KillAllBullet() { }
}
