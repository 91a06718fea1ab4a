using System.Numerics;
using Qov.Socket;

namespace Qov;

public sealed partial class TownCharacterManager
{
    /// <summary>A member in the town.</summary>
    public sealed class Info(string userId, MessageCharacterHandle.Info from)
    {
        const float PlateHeight = 1.95f;

        public readonly string userId = userId, userName = from.UserName, statueId = from.StatueId;
        public readonly List<string> modelList = from.ModelList;
        public readonly bool isVimpire = from.IsVimpire;
        public readonly int clanPosition = from.ClanPosition;

        /// <summary>He is here; he is the player; his figure is being made; there is none for him.</summary>
        public bool isEntry = true, isOwner, isLoading, hasNoFigure;

        /// <summary>The statue that was loaded for him.</summary>
        public int personalStatueId;

        /// <summary>Where he stands, or walks to, as the server says.</summary>
        public Vector3 position = from.Position;

        StatueObject? statue;

        public TownFigure? Figure { get; private set; }
        public TownNamePlate? NamePlate { get; private set; }

        public bool IsActive => isEntry && Figure is not null && !isLoading;
        public bool IsReadyToLoad => isEntry && Figure is null && !isLoading && !hasNoFigure;
        public bool IsRemove => !isEntry && !isLoading;

        public void Move(Vector3 goal, bool warp)
        {
            position = goal;
            if (warp)
                Figure?.Warp(goal);
            else
                Figure?.Goal = goal;
        }

        public void PositionReset() => Figure?.Warp(position);

        /// <summary>False if the statue can't be shown.</summary>
        internal bool Show(int personalStatueId, ObjectPoolManager<SceneObject> plates)
        {
            var info = new BaseStatueInfo { statueId = statueId, modelDataList = modelList };
            statue = StatueObjectManager.Instance.CreateObjectInstance(info, ResourceConst.LoadStatueResourceType.Clan);
            if (statue is null)
                return false;
            this.personalStatueId = personalStatueId;
            Figure = TownFigure.Make(statue, userName, position);
            NamePlate = plates.BorrowObject()?.Get<TownNamePlate>();
            NamePlate?.Show(userName, clanPosition == (int)ClanCommonUtility.ClanPosition.Leader);
            return true;
        }

        internal void Hide(ObjectPoolManager<SceneObject> plates)
        {
            if (statue is not null)
                StatueObjectManager.Instance.DisposeObjectInstance(statue.Handle);
            if (Figure.Exists())
                Figure.Object.Destroy();
            if (NamePlate.Exists())
                plates.ReturnObject(NamePlate.Object);
            (statue, Figure, NamePlate) = (null, null, null);
        }

        internal void Update()
        {
            if (Figure is not null)
                NamePlate?.Follow(Figure.Object.Position + new Vector3(0, PlateHeight, 0));
        }
    }
}
