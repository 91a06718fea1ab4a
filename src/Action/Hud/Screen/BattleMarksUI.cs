using System.Numerics;
using static Qov.BattleManager;

namespace Qov;

/// <summary>What hangs on those who fight: bars over heads, numbers of what hits and heals, the mark on the target.</summary>
public partial class BattleMarksUI : Component
{
    /// <summary>Where nobody sees them.</summary>
    static readonly Vector2 outOfSight = new(-3000, -3000);

    /// <summary>Metres from who lies there to his mark.</summary>
    const float OverFallen = 1;

    /// <summary>How much one sees of a bar that would hide a face.</summary>
    const float Faint = 0.3f;

    /// <summary>So many are there from the beginning. More are made when somebody needs them.</summary>
    const int BarsAtOnce = 16;

    [Authored] SceneObject hpbarRoot, damageObjRoot;
    [Authored] HPBarController hpbarPrefab;
    [Authored] DamageUIController damageObjPrefab;
    [Authored] SceneObject targetCursor;

    readonly List<HPBarController> bars = new(2 * BarsAtOnce), freeBars = new(2 * BarsAtOnce);
    static readonly Predicate<DamageUIController> isFree = static number => number.IsFree;
    readonly List<DamageUIController> numbers = [];
    readonly List<ObjectHandle> shown = new(2 * BarsAtOnce);

    static Camera? Camera => CameraManagerProxy.CurrentManager?.GetCameraComponent();

    protected override void OnCreate()
    {
        BattleManager.Instance.RegistBattleEvent(OnBattleEvent);
        UpdateShowHpbar();
        GameObjectManager.Instance.CheckAllObject((_, there) =>
        {
            OnBattleEvent(BattleEventType.Spawn, there, 0, 0);
            return true;
        }, GameObjectManager.ObjectType.Normal);
    }

    protected override void OnFirstFrame()
    {
        hpbarPrefab.Object.Need<CanvasGroup>();
        while (freeBars.Count < BarsAtOnce)
            MakeBar();
        while (numbers.Count < 2 * GameConst.InBattleDamageDefaultMaxNum) // some skills hit many, again and again
            MakeNumber();
    }

    protected override void OnDestroyed() => BattleManager.Instance?.RemoveBattleEvent(OnBattleEvent);

    void OnBattleEvent(BattleEventType eventType, QovObject? target, float arg1, float arg2)
    {
        switch (eventType)
        {
            case BattleEventType.Spawn when target is CharacterObject { IsMainCharacter: true } character
                && !character.IsCharacterAttribute(CharacterAttribute.MapGimmick):
                AddBar(character);
                break;
            case BattleEventType.Disappeared when target is not null:
                RemoveBar(target.Handle);
                break;
            case BattleEventType.Damage when arg1 > 0 && target is CharacterObject hit:
                ShowNumber(hit, (long)arg1, (DamageAttribute)(int)arg2);
                break;
            case BattleEventType.Recover when arg1 > 0 && target is CharacterObject healed:
                ShowNumber(healed, -(long)arg1, default);
                break;
            case BattleEventType.SystemOptionChanged:
                UpdateShowHpbar();
                break;
        }
    }

    void UpdateShowHpbar() =>
        hpbarRoot.Need<CanvasGroup>().Alpha = SaveDataManager.Instance.systemSettings.EnableEnemyHitpoint ? 1 : 0;

    // Bars

    void AddBar(CharacterObject character)
    {
        RemoveBar(character.Handle);
        if (freeBars.Count == 0)
            MakeBar();
        bars.Add(freeBars[^1]);
        freeBars.RemoveAt(freeBars.Count - 1);
        shown.Add(character.Handle);
        bars[^1].Object.Active = true;
    }

    void MakeBar() => freeBars.Add(hpbarPrefab.Object.Copy(hpbarRoot).Get<HPBarController>()!);

    void RemoveBar(ObjectHandle handle)
    {
        if (shown.IndexOf(handle) is var at and >= 0)
            RemoveBar(at);
    }

    void RemoveBar(int at)
    {
        bars[at].Reset();
        freeBars.Add(bars[at]);
        bars.RemoveAt(at);
        shown.RemoveAt(at);
    }

    /// <summary>After the camera has moved.</summary>
    protected override void OnFrameEnd()
    {
        for (int i = bars.Count - 1; i >= 0; i--)
            if (GameObjectManager.Instance.GetObject<CharacterObject>(shown[i]) is { } character)
                UpdateBar(bars[i], character);
            else
                RemoveBar(i);
        UpdateNumbers();
        UpdateTargetCursor();
    }

    void UpdateBar(HPBarController bar, CharacterObject character)
    {
        bool isThere = character.Object.ActiveInHierarchy && character.Visible;
        if (isThere)
            bar.UpdateSettings(character);
        var place = isThere ? PlaceOf(bar, character) : null;
        Put(bar.Object, hpbarRoot, place);
        bar.Object.Need<CanvasGroup>().Alpha = place is { } point && !bar.IsKnockout && LiesOnFace(point) ? Faint : 1;
    }

    /// <summary>Of the one in play, who may stand right behind somebody shorter.</summary>
    static bool LiesOnFace(Vector3 bar)
    {
        const float Wide = 62, High = 22;
        if (Camera is not { } camera
            || TeamManager.Instance.GetControllerCharacter()?.BoneTable.GetBoneTransform(CharacterBoneList.Bone.HEAD) is not { } head)
            return false;
        var way = camera.ToPicture(bar) - camera.ToPicture(head.Position);
        return MathF.Abs(way.X) < Wide && MathF.Abs(way.Y) < High;
    }

    static Vector3? PlaceOf(HPBarController bar, CharacterObject character)
    {
        if (bar.IsKnockout)
            return character.Position + Vector3.UnitY * OverFallen;
        // The player looks at his own one all the time: its bar stands beside its picture. A boss has one above the fight.
        return IsLed(character) || IsBoss(character) || character.Status?.IsDead() != false ? null : PlaceOfBar(character);
    }

    static bool IsBoss(CharacterObject character) => VorlanQuestManager.Instance?.battleUIController?.Boss == character.Handle;
    static bool IsLed(CharacterObject character) => TeamManager.Instance.GetControllerCharacter() == character;

    static Vector3 PlaceOfBar(CharacterObject character) =>
        HPBarController.PlaceOver(character, GameConst.HpbarShowOffsetYFromModelParam, GameConst.HpbarShowOffsetY);

    void UpdateTargetCursor()
    {
        var target = TeamManager.Instance.GetControllerCharacter()?.TargetObject as ModelObject;
        bool isThere = target.Exists() && target.Object.ActiveInHierarchy && target.Visible;
        var chest = isThere ? target!.BoneTable.GetBoneTransform(CharacterBoneList.Bone.SPINE1) ?? target.Object : null;
        Put(targetCursor, Object, chest?.Position);
    }

    /// <param name="place">In the world; null takes it out of sight.</param>
    static void Put(SceneObject widget, SceneObject root, Vector3? place)
    {
        var seen = place is { } point ? Camera?.ToPicture(point) : null;
        widget.NeedArea().Offset = seen is { Z: > 0 } there ? root.NeedArea().FromPicture(new(there.X, there.Y)) : outOfSight;
    }

    // Numbers

    /// <param name="damage">Below 0 it heals.</param>
    void ShowNumber(CharacterObject character, long damage, DamageAttribute attribute)
    {
        // Blows follow each other faster than their numbers fade: each stands above the last one.
        bool isTall = (attribute & DamageAttribute.Critical) != 0;
        int row = 0;
        while (IsTaken(character.Handle, row, isTall) || (row == 0 && IsCovered(character)))
            row++;
        if (PlaceOfNumber(character, row) is not { } place)
            return;
        var number = numbers.Find(isFree) ?? MakeNumber();
        number.Row = row;
        number.ShowDamage(character.Handle, damage, attribute, place, isOwn: character.Side == CharacterSide.Player);
    }

    /// <param name="isTall">A word stands above the number.</param>
    bool IsTaken(ObjectHandle target, int row, bool isTall)
    {
        foreach (var number in numbers)
            if (number.Target == target && !number.IsFree
                && number.Row >= row - (number.HasCaption ? 1 : 0) && number.Row <= row + (isTall ? 1 : 0))
                return true;
        return false;
    }

    /// <summary>Of two who stand together and are hit at once, one's number would hide the other's.</summary>
    bool IsCovered(CharacterObject character)
    {
        const float Wide = 84, High = 34;
        if (PlaceOfNumber(character, row: 0) is not { } place)
            return false;
        foreach (var number in numbers)
            if (!number.IsFree && number.Target != character.Handle && number.Object.NeedArea().Offset - place is var way
                && MathF.Abs(way.X) < Wide && MathF.Abs(way.Y) < High)
                return true;
        return false;
    }

    /// <summary>They stay with whom they belong to, above his bar.</summary>
    void UpdateNumbers()
    {
        foreach (var number in numbers)
            if (!number.IsFree && GameObjectManager.Instance.GetObject<CharacterObject>(number.Target) is { } character
                && PlaceOfNumber(character, number.Row) is { } place)
                number.Object.NeedArea().Offset = place;
    }

    /// <summary>In their parent; nothing for who isn't seen.</summary>
    Vector2? PlaceOfNumber(CharacterObject character, int row)
    {
        var point = IsLed(character) ? HPBarController.PlaceOver(character, GameConst.DamageShowOffsetYFromModelParam,
            GameConst.DamageShowOffsetY) : PlaceOfBar(character);
        if (Camera?.ToPicture(point) is not { Z: > 0 } seen)
            return null;
        var place = damageObjRoot.NeedArea().FromPicture(new(seen.X, MathF.Min(seen.Y, Highest)));
        return place + new Vector2(row % 2 * 14, FirstRow + row % Rows * RowHeight);
    }

    const int Rows = 4, RowHeight = 46, FirstRow = 44;

    /// <summary>In the picture: what stands at its upper edge, such as a boss's name, hides no number.</summary>
    static float Highest => VorlanQuestManager.Instance?.battleUIController?.Boss.Valid == true ? 515 : 690;

    DamageUIController MakeNumber()
    {
        var copy = damageObjPrefab.Object.Copy(damageObjRoot);
        copy.Active = true;
        numbers.Add(copy.Get<DamageUIController>()!);
        return numbers[^1];
    }
}
