namespace OSTREL.InGame;

public sealed partial class InGameRunner
{
    /// <summary>Where the player goes when the loop has ended. Without it he starts over.</summary>
    public record struct NextSceneState(InGameNextSceneType NextSceneType) : IState;

    public readonly record struct SetupStartMessage : IMessage;
    public readonly record struct GetUserApiMessage : IMessage;
    public readonly record struct GetUserApiResponseMessage(bool IsSuccessful, UserTokenData? UserTokenData) : IMessage;
    public readonly record struct EnterDungeonMessage : IMessage;
    public readonly record struct RequestEnterDungeonMessage(int DungeonId) : IMessage;
    public readonly record struct RequestedEnterDungeonMessage(
        bool IsSuccessful, UserDungeonData? UserDungeonData) : IMessage;

    /// <summary>What happened while the player was away is settled.</summary>
    public readonly record struct PreSpawnLoadMessage(
        bool IsSuccessfulLastApi, UserDungeonData? UserDungeonData) : IMessage;

    public readonly record struct SpawnLoadMessage(
        bool IsSuccessfulLastApi, UserDungeonData? UserDungeonData, UserActiveSkillData[] UserActiveSkills) : IMessage;

    /// <summary>The entities of the run are there: every runner fills in its own.</summary>
    public readonly record struct InitMessage : IMessage;

    public readonly record struct SetupActiveSkillStateMessage(
        UserDungeonData UserDungeonData, UserActiveSkillData[] UserActiveSkills) : IMessage;

    /// <summary>The first enemy and the party stand in the room: the fight begins.</summary>
    public readonly record struct SpawnLoadedMessage : IMessage;

    /// <summary>Comes first in every frame.</summary>
    /// <param name="Dt">Seconds of game time.</param>
    public readonly record struct UpdateMessage(float Dt) : IMessage;

    /// <summary>The player's tokens have changed on the server.</summary>
    /// <param name="MaybeGetCGPointAfterCommand">Runs once the new balances are known.</param>
    public readonly record struct GetBCGPointMessage(
        ChangeUtType ChangeUtType, Maybe<Command> MaybeGetCGPointAfterCommand = default) : IMessage;

    public readonly record struct GetBCGPointReponseMessage(
        bool IsSuccessful, UserPointData[] UserPointDatas, ChangeUtType ChangeUtType,
        Maybe<Command> MaybeGetCGPointAfterCommand) : IMessage;

    public readonly record struct AwaitUpdateDungeonMessage(Task<ApiResult> task) : IMessage;
    public readonly record struct UpdatedDungeonMessage : IMessage;

    /// <summary>A report has been written for the call whose turn it is.</summary>
    public readonly record struct GetUpdateDungeonRequestEventEndedMessage(
        UpdateDungeonRequest UpdateDungeonRequest, bool IsWebRequestReady, int RemoveTaskCount) : IMessage;

    /// <summary>Ends the loop and the scene.</summary>
    public readonly record struct SceneChangeMessage(InGameNextSceneType NextSceneType) : IMessage;
}
