namespace Qov;

public partial class FormationSceneManager
{
    public enum EditTeamSwapErrorCode { None, BothEmpty, LeaderAndEmpty }

    /// <summary>A team as the player changes it. Statues and minds in it are those of the lists, never copies.</summary>
    public sealed class EditTeamInfo
    {
        public int teamNum { get; init; }

        /// <summary>The battles that it is for.</summary>
        public BattleType stageType { get; init; } = BattleType.DTBattle;

        /// <summary>1 for the main team.</summary>
        public int mainFlg { get; set; }

        /// <summary>A team against players that rests or fights.</summary>
        public bool IsEditDisable { get; set; }

        public EditStatueSetting leaderStatue { get; set; } = new();
        public EditStatueSetting memberLeftStatue { get; set; } = new();
        public EditStatueSetting memberRightStatue { get; set; } = new();

        public EditTeamInfo() { }

        public EditTeamInfo(EditTeamInfo other)
        {
            teamNum = other.teamNum;
            stageType = other.stageType;
            mainFlg = other.mainFlg;
            leaderStatue = new(other.leaderStatue);
            memberLeftStatue = new(other.memberLeftStatue);
            memberRightStatue = new(other.memberRightStatue);
        }

        /// <summary>A copy of a saved team.</summary>
        public static EditTeamInfo Of(TeamInfo team)
        {
            var copy = new EditTeamInfo
            {
                teamNum = team.teamNum,
                stageType = team.stageType,
                mainFlg = team.mainFlg,
                IsEditDisable = team is PvpTeamInfo { IsFormationBlocked: true },
            };
            foreach (var (role, member) in team.Places)
            {
                var place = copy.GetStatueSetting(role)!;
                if (member.statueInfo is { } statue)
                    place.SetStatueInfo(statue);
                foreach (var mind in member.equipMindList.Where(static mind => mind.IsValid))
                    place.GetEditMindInfo(mind.seq).SetMindInfo(mind);
                foreach (var assist in member.assistStatueList.Where(static assist => assist.IsValid))
                    place.GetEditAssistInfo(assist.seq).SetStatueInfo(assist);
            }
            return copy;
        }

        /// <summary>Leader, left and right.</summary>
        public IEnumerable<(TeamStatueRole role, EditStatueSetting member)> Places =>
            [(TeamStatueRole.Leader, leaderStatue), (TeamStatueRole.Left, memberLeftStatue), (TeamStatueRole.Right, memberRightStatue)];

        public bool IsLeaderEmpty => leaderStatue.IsEmpty;

        public EditStatueSetting? GetStatueSetting(TeamStatueRole role) => role switch
        {
            TeamStatueRole.Leader => leaderStatue,
            TeamStatueRole.Left => memberLeftStatue,
            TeamStatueRole.Right => memberRightStatue,
            _ => null,
        };

        public StatueInfo? GetStatueInfo(TeamStatueRole role) => GetStatueSetting(role)?.statueInfo;

        public void Clear() => ForAll(static member => member.Clear());
        public void RemoveAllMember() => ForAll(static member => member.RemoveMember());
        public void RemoveAllMind() => ForAll(static member => member.RemoveMind());
        public void RemoveAllAssist() => ForAll(static member => member.RemoveAssistStatue());

        void ForAll(Action<EditStatueSetting> change)
        {
            foreach (var (_, member) in Places)
                change(member);
        }

        /// <summary>Members change places with all that they carry. The leader's place doesn't get empty.</summary>
        public EditTeamSwapErrorCode Swap(TeamStatueRole role1, TeamStatueRole role2)
        {
            if (GetStatueSetting(role1) is not { } one || GetStatueSetting(role2) is not { } two || one.IsEmpty && two.IsEmpty)
                return EditTeamSwapErrorCode.BothEmpty;
            if (role1 == TeamStatueRole.Leader && two.IsEmpty || role2 == TeamStatueRole.Leader && one.IsEmpty)
                return EditTeamSwapErrorCode.LeaderAndEmpty;
            Put(role1, two);
            Put(role2, one);
            return EditTeamSwapErrorCode.None;
        }

        void Put(TeamStatueRole role, EditStatueSetting member)
        {
            switch (role)
            {
                case TeamStatueRole.Leader: leaderStatue = member; break;
                case TeamStatueRole.Left: memberLeftStatue = member; break;
                default: memberRightStatue = member; break;
            }
        }

        /// <summary>The team as it would be with another one in a place, to see what that changes. A member changes places,
        /// and who assisted doesn't any more.</summary>
        public EditTeamInfo With(TeamStatueRole role, StatueInfo statue)
        {
            var trial = new EditTeamInfo(this);
            var found = IsExistEditTeam(trial, statue.statueuId, out var from);
            if (found == EditTeamExistCondition.ExistMember)
            {
                trial.Swap(from, role);
                return trial;
            }
            if (found == EditTeamExistCondition.ExistAssist)
                trial.GetStatueSetting(from)!.RemoveAssistStatue(statue.statueuId);
            var place = trial.GetStatueSetting(role)!;
            place.SetStatueInfo(statue);
            place.CheckEquipMind();
            return trial;
        }

        /// <summary>The same team without its minds, or without its assists, to see what they add.</summary>
        public EditTeamInfo Without(SimpleFormationMode carried)
        {
            var bare = new EditTeamInfo(this);
            if (carried == SimpleFormationMode.MindSelect)
                bare.RemoveAllMind();
            else
                bare.RemoveAllAssist();
            return bare;
        }

        /// <summary>The team as a battle would get it, to count what it is worth.</summary>
        public TeamInfo ToTeamInfo(TeamType type)
        {
            var team = type == TeamType.PvP ? new PvpTeamInfo() : new TeamInfo();
            team.teamNum = teamNum;
            team.stageType = stageType;
            team.mainFlg = mainFlg;
            team.teamOrder = new()
            {
                leaderStatue = leaderStatue.ToStatueSetting(),
                memberLeftStatue = memberLeftStatue.ToStatueSetting(),
                memberRightStatue = memberRightStatue.ToStatueSetting(),
            };
            return team;
        }
    }
}
