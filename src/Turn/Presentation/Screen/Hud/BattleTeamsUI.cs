using System.Numerics;

namespace Qov.dtbattle;

/// <summary>Everybody's panels, who is aimed at, and the numbers of what happens to them.</summary>
public partial class BattleTeamsUI : Component
{
    [Authored] List<DTBattleTeamUIController> myTeamUIList, enemyTeamUIList;
    [Authored] BattleIconUIController icons;
    [Authored] BattleCommandUI commands;
    [Authored] SceneObject damageObjRoot;
    [Authored] DamageUIController damageObjPrefab;
    [Authored] BattleNoteUI notePrefab;
    [Authored] Animator targetCursorAnimator;

    /// <summary>From a panel to where its numbers appear, into the field.</summary>
    [Authored] float damageOffset = 0;

    // What the panels of a held finger tell
    [Authored] SceneObject buffDetail;
    [Authored] BaseTextBox buffDetailTitle, buffDetailText;

    static readonly Vector2 outOfSight = new(-2000, 0);

    /// <summary>Words over a head stay below the line that tells who does what, and left of the enemies' panels.</summary>
    static readonly Vector2 highestNote = new(1200, 720);

    /// <summary>Of the picture: numbers stay whole at its edges.</summary>
    static readonly Vector2 lowest = new(120, 60), highest = new(1480, 840);

    readonly List<DTBattleTeamUIController> allTeamUIList = [];
    readonly List<DTBattleTeamBuffUIController> buffDetailList = [];
    readonly List<DamageUIController> numbers = [];
    readonly List<BattleNoteUI> notes = [];
    ObjectHandle cursorTargetHandle;

    static IBattleField Field => BattleUIManager.Instance.Field;

    protected override void OnFirstFrame()
    {
        allTeamUIList.AddRange([.. myTeamUIList, .. enemyTeamUIList]);
        buffDetailList.AddRange(buffDetail.GetAll<DTBattleTeamBuffUIController>(withHidden: true));
        buffDetail.Active = false;
        for (int i = 0; i < GameConst.InBattleDamageDefaultMaxNum; i++)
            MakeNumber();
        while (notes.Count < NotesAtOnce)
            MakeNote();
        ClearAllTeamController();
    }

    // Panels

    public DTBattleTeamUIController? GetTeamController(ObjectHandle handle)
    {
        if (handle.Valid)
            foreach (var panel in allTeamUIList)
                if (panel.ManagedCharaHandle == handle)
                    return panel;
        return null;
    }

    /// <summary>The place of somebody's panel among those of his side; -1 for none.</summary>
    public int GetIdxInTeamUI(ObjectHandle handle) => GetTeamController(handle) is { } panel ? SideOf(panel.TeamType).IndexOf(panel) : -1;

    List<DTBattleTeamUIController> SideOf(TeamType team) => team == TeamType.Enemy ? enemyTeamUIList : myTeamUIList;

    public void UpdateTeamController(BattleUITeamCommand command)
    {
        var member = command.teamCharacterInfo;
        var panel = GetTeamController(command.handle);
        if (panel is null && (panel = FreePanel(SideOf(member.teamType), command.idxInTeamUI)) is not null)
            panel.Init(member, Explain);
        panel?.UpdateInfo(icons, member, command.character);
    }

    static DTBattleTeamUIController? FreePanel(List<DTBattleTeamUIController> side, int wanted) =>
        side.ElementAtOrDefault(wanted) is { ManagedCharaHandle.Valid: false } stored
            ? stored : side.Find(static panel => !panel.ManagedCharaHandle.Valid);

    public void RemoveTeamController(ObjectHandle handle) => GetTeamController(handle)?.Dispose();

    public void ClearAllTeamController() => allTeamUIList.ForEach(static panel => panel.Dispose());

    /// <summary>Marks who is aimed at, and nobody else.</summary>
    public void UpdataCurrentTargetTeamUI(TeamType teamType, ObjectHandle targetHandle)
    {
        foreach (var panel in allTeamUIList)
        {
            bool isAsked = teamType == TeamType.None || panel.TeamType == teamType;
            panel.UpdateTarget(isAsked && targetHandle.Valid && panel.ManagedCharaHandle == targetHandle);
        }
    }

    /// <summary>Some panel tells that a blow there would be strong or weak.</summary>
    public bool ShowsAffinity => allTeamUIList.Exists(static panel => panel.ShowsAffinity);

    public void ShowActor(ObjectHandle actor)
    {
        foreach (var panel in allTeamUIList)
            panel.ShowActor(actor.Valid && panel.ManagedCharaHandle == actor);
    }

    /// <summary>Marks whom the acting character's skill would reach.</summary>
    public void ShowReach(DTBattleButtonType button)
    {
        var reached = button == DTBattleButtonType.None || BattleProxy.BattleManager is not { } battle ? null
            : battle.GetCharacter(battle.InputPlayerHandle)?.GetReach(button, battle.TargetHandle);
        foreach (var panel in allTeamUIList)
            panel.ShowReach(reached?.Contains(panel.ManagedCharaHandle) == true);
    }

    /// <summary>Tells in words what works on somebody.</summary>
    void Explain(ObjectHandle handle)
    {
        if (commands.IsExplaining || BattleProxy.BattleManager?.GetCharacter(handle) is not { } character)
            return;
        buffDetailTitle.SetTextLabel(character.Member?.statueInfo.name);
        var told = character.Affects.GetBuffList().Where(static buff => buff.ShortExplainTextLabel.Length > 0).ToList();
        int charge = GetTeamController(handle)?.CountDown ?? -1;
        buffDetailText.Object.Active = charge >= 0 || told.Count == 0;
        buffDetailText.SetText(charge >= 0 ? TextManager.Instance.GetStringFormat("Battle_Charge", charge)
            : TextManager.Instance.GetString("DTbattleText_MES_010"));
        for (int i = 0; i < buffDetailList.Count; i++)
        {
            buffDetailList[i].Object.Active = i < told.Count;
            if (i < told.Count)
                buffDetailList[i].SetInfo(icons, character.Affects, told[i]);
        }
        buffDetail.Active = true;
        BattleProxy.SendEvent(BattleProxyEventType.ShowBuffInfo);
        commands.Cover(() =>
        {
            buffDetail.Active = false;
            BattleProxy.SendEvent(BattleProxyEventType.HideBuffInfo);
        });
    }

    // The cursor on the field

    public void TargetCursorShow(bool show, ObjectHandle targetHandle, StatueTypeAffinity affinity)
    {
        cursorTargetHandle = show ? targetHandle : default;
        string look = affinity switch { StatueTypeAffinity.Win => "Advantage", StatueTypeAffinity.Lose => "Weak", _ => "In" };
        targetCursorAnimator.SetTrigger(show ? look : "Out");
        UpdateTargetCursor();
    }

    protected override void OnFrame()
    {
        UpdateTargetCursor();
        MakeRoom();
        PlaceNotes();
        foreach (var number in numbers)
            if (!number.IsFree && Field.GetPicturePoint(number.Target) is { } point)
                number.Object.NeedArea().Offset = damageObjRoot.NeedArea().FromPicture(Vector2.Clamp(point, lowest, highest));
    }

    void UpdateTargetCursor()
    {
        if (!cursorTargetHandle.Valid)
            return;
        var point = Field.GetPicturePoint(cursorTargetHandle);
        targetCursorAnimator.Object.NeedArea().Offset = point is null ? outOfSight : damageObjRoot.NeedArea().FromPicture(point.Value);
    }

    // Numbers

    /// <param name="sum">With all earlier hits.</param>
    /// <param name="damage">Below 0 when it heals.</param>
    public void ShowDamage(ObjectHandle handle, long sum, long damage, DTDamageAttribute attribute)
    {
        if (GetTeamController(handle) is not { } panel)
            return;
        NumberFor(handle).ShowDamage(handle, sum, attribute, PlaceOf(panel), isOwn: panel.TeamType == TeamType.Player);
        panel.AddHp(-damage);
    }

    /// <summary>At the figure, or beside the panel of one that can't be seen.</summary>
    Vector2 PlaceOf(DTBattleTeamUIController panel, bool isOverHead = false)
    {
        var root = damageObjRoot.NeedArea();
        if (Field.GetPicturePoint(panel.ManagedCharaHandle, isOverHead) is { } point)
            return root.FromPicture(Vector2.Clamp(point, lowest, isOverHead ? highestNote : highest));
        var middle = root.FromPicture(panel.Object.NeedArea().ToPicture(Vector2.Zero));
        float inwards = panel.TeamType == TeamType.Enemy ? -damageOffset : damageOffset;
        return middle + new Vector2(inwards, isOverHead ? NoteAbovePanel : 0);
    }

    /// <summary>The one that still stands there goes on counting.</summary>
    DamageUIController NumberFor(ObjectHandle handle)
    {
        foreach (var number in numbers)
            if (number.Target == handle && !number.IsFree)
                return number;
        return numbers.Find(static number => number.IsFree) ?? MakeNumber();
    }

    DamageUIController MakeNumber()
    {
        var copy = damageObjPrefab.Object.Copy(damageObjRoot);
        copy.Active = true;
        var number = copy.Need<DamageUIController>();
        numbers.Add(number);
        return number;
    }

    // What changes for somebody, in words

    const float NoteAbovePanel = 48;

    /// <summary>A whole side may hear the same.</summary>
    const int NotesAtOnce = 5;

    public void ShowWords(ObjectHandle handle, string label) => Note(handle, TextManager.Instance.GetString(label));

    /// <summary>Of what a whole team gets the battle tells once: it stands at each who has got it.</summary>
    public void ShowBuff(ObjectHandle handle, CharacterAffectBuff told)
    {
        if (BattleProxy.BattleManager is not { } battle || GetTeamController(handle) is not { } first)
            return;
        if (battle is { battleState: BattleState.Result, battleSceneController.IsEnableProcessNextArea: false })
            return; // nobody is left whom it could help against
        foreach (var panel in SideOf(first.TeamType))
            if (battle.GetCharacter(panel.ManagedCharaHandle) is { IsDeadForActor: false } character)
                ShowBuff(character, told.buffId);
    }

    void ShowBuff(Character character, HashString buffId)
    {
        foreach (var buff in character.Affects.GetPlayBuffList())
            if (buff.buffId == buffId && buff.AddThisTurn(false))
            {
                if (buff.ShortExplainTextLabel.Length > 0)
                    Note(character.Handle, TextConvertUtil.GetOneBuffText(character.Affects, buff),
                        buff.Buff.ableStack ? buff.CurrentStackNum : 0,
                        buff.IconName.Valid ? icons.GetBuffDebuffIcon(buff.IconName) : null);
                return;
            }
    }

    void Note(ObjectHandle handle, string text, int count = 0, Sprite? icon = null)
    {
        if (text.Length > 0 && GetTeamController(handle) is not null && Field.HasPart(handle)) // whom one doesn't see has it on his panel
            NoteFor(handle).Show(handle, text, count, icon);
    }

    /// <summary>The one that still tells something of him tells this as well.</summary>
    BattleNoteUI NoteFor(ObjectHandle handle)
    {
        foreach (var note in notes)
            if (note.Target == handle && !note.IsFree)
                return note;
        return notes.Find(static note => note.IsFree) ?? MakeNote();
    }

    /// <summary>Over heads that are near to each other they stand side by side; whom the camera has left takes his along.</summary>
    void PlaceNotes()
    {
        const int Steps = 3;
        foreach (var note in notes)
            note.Object.NeedArea().Offset = !note.IsFree && Field.HasPart(note.Target) && GetTeamController(note.Target) is { } panel
                ? PlaceOf(panel, isOverHead: true) : outOfSight;
        for (int step = 0; step < Steps; step++)
            for (int i = 0; i < notes.Count; i++)
                for (int other = 0; other < i; other++)
                    if (!notes[i].IsFree && !notes[other].IsFree)
                        MoveApart(notes[i].Object.NeedArea(), notes[other].Object.NeedArea());
    }

    static void MoveApart(Area one, Area other)
    {
        const float Gap = 12;
        var way = one.Offset - other.Offset;
        float tooNear = (one.Size.X + other.Size.X) / 2 + Gap - MathF.Abs(way.X);
        if (tooNear <= 0 || MathF.Abs(way.Y) >= one.Size.Y)
            return;
        var aside = new Vector2(MathF.CopySign(tooNear / 2, way.X), 0);
        one.Offset += aside;
        other.Offset -= aside;
    }

    BattleNoteUI MakeNote()
    {
        var copy = notePrefab.Object.Copy(damageObjRoot);
        copy.Active = true;
        notes.Add(copy.Need<BattleNoteUI>());
        return notes[^1];
    }

    // Room for the fight

    /// <summary>While somebody acts, the panels of those who have no part in it give way.</summary>
    void MakeRoom()
    {
        const float Speed = 5;
        bool isDecided = BattleUIManager.Instance.battleUIManager is not { Mode: ShowMode.ShowAll };
        foreach (var panel in allTeamUIList)
        {
            var area = panel.Object.NeedArea();
            float wanted = isDecided && !Field.HasPart(panel.ManagedCharaHandle) ? 0 : 1;
            area.Alpha += Math.Clamp(wanted - area.Alpha, -Speed * Clock.RealDelta, Speed * Clock.RealDelta);
        }
    }
}
