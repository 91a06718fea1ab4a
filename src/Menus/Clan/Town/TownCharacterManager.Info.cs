/*
 * Holds what the server last said of one town member, beside the figure and name plate that stand
 * for him, either of which may be missing. The manager sets isEntry and isLoading, asks
 * IsReadyToLoad and IsRemove, calls Show once the statue is loaded, Update once a frame, and Hide
 * before it drops the member. Move and Action only write to the blackboard under the figure's
 * handle.
 */
using System.Numerics;
using Qov.AI;
using Qov.Socket;

namespace Qov;

public sealed partial class TownCharacterManager
{
    /// <summary>A member in the town.</summary>
    public sealed class Info(string userId, MessageCharacterHandle.Info from)
    {
        const float PlateOverHead = 0.1f, PlateHeight = 1.95f;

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

        public CharacterObject? Character { get; private set; }
        public TownNamePlate? NamePlate { get; private set; }

        /// <summary>
        /// Show sets Character while isLoading is still true, so he counts as active only after the
        /// loading coroutine has ended.
        /// </summary>
        public bool IsActive => isEntry && Character is not null && !isLoading;
        /// <summary>
        /// Without hasNoFigure a statue that failed would be picked again and again, and whoever
        /// waits behind him would never have his turn.
        /// </summary>
        public bool IsReadyToLoad => isEntry && Character is null && !isLoading && !hasNoFigure;
        /// <summary>
        /// Whoever leaves during loading stays listed until the coroutine has let go of him.
        /// </summary>
        public bool IsRemove => !isEntry && !isLoading;

        public void Move(Vector3 goal, bool warp)
        {
            // Kept even without a figure, so that Arrive puts one made later at the latest place.
            position = goal;
            if (Character is null)
                return;
            if (warp)
                Character.Position = goal;
            // Written after a warp too, or the blackboard would keep the goal from before it.
            QovAIBlackboard.Instance.SetCharacterBlackboard(Character.Handle, goal);
        }

        /// <summary>Greets whoever sees him.</summary>
        public void Action(int actionId)
        {
            if (Character is not null)
                QovAIBlackboard.Instance.SetCharacterBlackboard(Character.Handle, actionId);
        }

        /// <summary>False if the statue can't be shown.</summary>
        internal bool Show(int personalStatueId, ObjectPoolManager<SceneObject> plates)
        {
            var statue = new BaseStatueInfo { statueId = statueId, modelDataList = modelList };
            var entry = new CharacterEntry(statue, isOwner ? CharacterSide.Player : CharacterSide.Enemy)
            {
                aiId = 0,
                isOnlyMain = true,
                statueCueSheetKey = new(personalStatueId, SoundVoiceLimitGroup.VLG_PROGRESS_CHARA),
            };
            // Character is assigned only when this call returns, so Arrive works on its argument
            // instead.
            Character = StatueObjectManager.Instance.CreateStatueInstance(entry, Arrive).FirstOrDefault();
            if (Character is null)
                return false;
            this.personalStatueId = personalStatueId;
            if (isOwner)
                GamePlayPadManager.Instance.ManagePad(Character.Pad);
            else
            {
                Character.Mind?.SetFsm(AIDataManager.TownTemplate);
                Character.Mind?.FsmRun();
            }
            // With no plate to borrow he is still shown, only nameless, and Show returns true.
            NamePlate = plates.BorrowObject()?.Get<TownNamePlate>();
            NamePlate?.Show(userName, clanPosition == (int)ClanCommonUtility.ClanPosition.Leader);
            return true;
        }

        void Arrive(CharacterObject character)
        {
            character.Position = position; // and looks into the town
            character.Object.Layer = (int)CollisionLayer.ClanCharacter;
            character.Object.Active = true;
            character.ChangeActionSetDirect(GameConst.ClanIdleActionName, 0, ActionSetPriority.ActionFlow);
            // His first goal is the place where he already stands.
            if (!isOwner)
                QovAIBlackboard.Instance.SetCharacterBlackboard(character.Handle, position);
        }

        /// <summary>
        /// The manager lowers the statue's count before this call, because it needs Character to
        /// see that he had a figure.
        /// </summary>
        internal void Hide(ObjectPoolManager<SceneObject> plates)
        {
            if (Character is not null)
                StatueObjectManager.Instance.DisposeStatueInstance(Character.Handle);
            if (NamePlate.Exists())
                plates.ReturnObject(NamePlate.Object);
            Character = null;
            NamePlate = null;
        }

        internal void Update()
        {
            if (Character is not null)
                NamePlate?.Follow(HPBarController.PlaceOver(Character, PlateOverHead, PlateHeight));
        }
    }
}
