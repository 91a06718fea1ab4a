/*
 * Sends the player's sort orders, protection flags and seen marks to the server and brings the
 * lists held here in line with the replies. The methods that return an IEnumerator do nothing
 * until a caller steps through them, while the sort orders get a routine of their own, which Leave
 * starts too. Protection writes flags into objects that are already held; releasing marks replaces
 * whole lists. Two fields keep a sort save or a release of mind marks from overlapping with
 * another of its kind.
 */
using System.Collections;

namespace Qov;

public sealed partial class FormationDataBase
{
    Routine? saveSortParameter;
    bool requestReleaseMindNewFlag;

    static FormationSceneManager Manager => FormationSceneManager.Instance;

    // How lists are sorted

    /// <summary>A screen lets go of its list: whoever was seen there is no longer new, and it stays sorted as it is.</summary>
    public void Leave(StatueSelectUI list)
    {
        var seen = list.GetNewFlagReleaseUIDSet().Select(mark => GetStatueInfoByUID(mark.statueuId)).OfType<StatueInfo>();
        // The query above is lazy and runs here, while the list still exists, so Destroy has to
        // come last.
        CommonUIManager.Instance.StartStepRoutine(Manager.OnSaveNewFlagRelease([.. seen]));
        StartCoruetinSaveAllSortParameter();
        list.Destroy();
    }

    /// <summary>Sends what the player has changed. It goes on when the screen is gone; what fails isn't sent again.</summary>
    public void StartCoruetinSaveAllSortParameter()
    {
        // Nothing is marked as saved on this way out, so the settings stay dirty and a later call
        // can send them.
        if (Manager.IsApiError || saveSortParameter is { IsDone: false })
            return;
        var sent = new List<ResponseInfo>();
        if (Changed(statueSortSetting) is { } statues)
            sent.Add(Api.Ask(new StatueSaveSortRequest { sortType = statues }));
        if (Changed(defaultMindSortSetting) is { } minds)
            sent.Add(Api.Ask(new MindSaveSortRequest { sortType = minds, targetType = MindSortTargetType.Normal }));
        if (Changed(materialMindSortSetting) is { } materials)
            sent.Add(Api.Ask(new MindSaveSortRequest { sortType = materials, targetType = MindSortTargetType.Material }));
        if (sent.Count > 0)
            saveSortParameter = CommonUIManager.Instance.StartStepRoutine(WaitForAll());

        // Null means nothing to send, so a parameter of 0 still counts as a change. The setting is
        // marked as saved before any reply, so a second call would give null: send what the first
        // one returns.
        static int? Changed(SortSetting setting)
        {
            if (!setting.IsDirtyOnServerParameter)
                return null;
            setting.MarkAsSaved();
            return setting.onServerParameter;
        }

        IEnumerator WaitForAll()
        {
            foreach (var reply in sent)
                yield return reply;
        }
    }

    /// <summary>
    /// Marks both as saved without sending them, so the next save skips them unless they change
    /// again. The setting for materials isn't touched.
    /// </summary>
    public void SimpleFormationSortDirtyRelease()
    {
        statueSortSetting.MarkAsSaved();
        defaultMindSortSetting.MarkAsSaved();
    }

    // Favourites: they can't be sold or used up

    public IEnumerator SaveStatueProtectedFlag(int statueuId, bool isProtected, Action<StatueProtectResponse>? callback = null)
    {
        if (statueuId == GameConst.InvalidStatueUID)
            yield break;
        yield return Manager.Ask(new StatueProtectRequest { statueuId = statueuId, protectedFlg = isProtected ? 1 : 0 }, null, reply =>
        {
            // Dropping the reply only makes the next setup ask anew. Until then the objects held
            // here stay in use, so their flags are written below as well.
            ClearStatueListCache();
            if (IsExistStatueInTeamList(statueuId))
                ClearTeamListCache();
            var members = teamList.SelectMany(static team => team.Places).Select(static place => place.member.statueInfo);
            // A team may hold another object for the same statue than statueList does, so each
            // match gets the flag. If the reply has no statue, the old flag stays.
            foreach (var statue in members.Append(GetStatueInfoByUID(statueuId)))
                if (statue?.statueuId == statueuId)
                    statue.protectedFlg = reply.statueInfo?.protectedFlg ?? statue.protectedFlg;
            callback?.Invoke(reply);
        });
    }

    public IEnumerator SaveMindProtectedFlag(int minduId, bool isProtected, Action<MindProtectResponse>? callback = null)
    {
        if (minduId == GameConst.InvalidMindUID)
            yield break;
        yield return Manager.Ask(new MindProtectRequest { minduId = minduId, protectedFlg = isProtected ? 1 : 0 }, null, reply =>
        {
            ClearMindListCache();
            if (IsExistMindInTeamList(minduId, out _, out _, out _))
                ClearTeamListCache();
            if (GetMindInfoByUID(minduId) is { } mind)
                mind.protectedFlg = reply.mindInfo?.protectedFlg ?? mind.protectedFlg;
            callback?.Invoke(reply);
        });
    }

    public IEnumerator SaveMindProtectedMultiFlag(List<int> minds, bool isProtected, int storageId)
    {
        // One invalid uid stops the whole request, the valid ones included.
        if (minds.Contains(GameConst.InvalidMindUID))
            yield break;
        var request = new MindProtectMultiRequest { storageId = storageId };
        (isProtected ? request.protectMindList : request.unprotectMindList).AddRange(minds);
        yield return Manager.Ask(request, null, _ =>
        {
            // Sets the flag that was asked for, without reading the reply. The caller's list is
            // looked at again here, so it mustn't change while the request runs. An unknown
            // storage falls back to mindList.
            foreach (var mind in (GetMindStorageInfo(storageId)?.mindList ?? mindList).Where(mind => minds.Contains(mind.minduId)))
                mind.protectedFlg = isProtected ? 1 : 0;
        });
    }

    // Marks on what is new

    public IEnumerator SaveStatueNewFlagRelease(IEnumerable<int> statues)
    {
        List<StatueUIDInfo> seen = [.. statues.Select(static uid => new StatueUIDInfo { statueuId = uid })];
        var reply = Api.Ask(new StatueNewFlgReleaseRequest { statueList = seen });
        yield return reply;
        // takenIn isn't changed, so a later SetupStatueList that finds its earlier reply still
        // kept doesn't put the old list back.
        if (reply.Succeeded)
            statueList = reply.Param.statueList;
    }

    public IEnumerator SaveMindNewFlagRelease(IEnumerable<int> minds)
    {
        // A call made while another one waits ends here, and its minds aren't sent.
        if (requestReleaseMindNewFlag)
            yield break;
        requestReleaseMindNewFlag = true;
        try
        {
            List<MindUIDInfo> seen = [.. minds.Select(static uid => new MindUIDInfo { minduId = uid })];
            var reply = Api.Ask(new MindNewFlgReleaseRequest { mindList = seen });
            yield return reply;
            // Storage 0 and mindList have to be the same list, as SetupMindList and SetMindList
            // also keep them.
            if (reply.Succeeded)
                mindList = Storage(0).mindList = reply.Param.mindList;
        }
        finally
        {
            // Stands in finally so that an exception or a disposed routine doesn't leave the flag
            // set, which would turn later calls away.
            requestReleaseMindNewFlag = false;
        }
    }
}
