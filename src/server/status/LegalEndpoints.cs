using System.Net;
using Microsoft.AspNetCore.Http;

namespace OSTREL.Server;

/// <summary>Terms and privacy policy: pages for a browser, as is the one with help, and who has agreed.</summary>
public sealed class LegalEndpoints(MasterTables tables) : IEndpoints
{
    /// <summary>Whoever changes a text raises its id and its date here, and every player is asked again.</summary>
    const uint TermsId = 1, PrivacyPolicyId = 1;

    static readonly DateTime Written = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetTerms, call => new GetTermResponse
        {
            TermsData = new()
            {
                Id = TermsId, TermsUrl = call.AddressOf($"terms/{call.Language}"),
                ValidTime = Written, CreateTime = Written, UpdateTime = Written,
            },
        });
        routes.Map(ApiTable.GetPrivacyPolicy, call => new GetPrivacyPolicyResponse
        {
            PrivacyPolicyData = new()
            {
                Id = PrivacyPolicyId, PrivacyPolicyUrl = call.AddressOf($"privacy/{call.Language}"),
                ValidTime = Written, CreateTime = Written, UpdateTime = Written,
            },
        });
        routes.MapPage("terms/{language}", http => Show(http, "LEGAL_TERMS"));
        routes.MapPage("privacy/{language}", http => Show(http, "LEGAL_PRIVACY"));
        routes.MapPage("{language}/inquiry", http => Show(http, "LEGAL_CONTACT"));

        routes.Map(ApiTable.GetUserTerms, call => new UserTermsResponse { UserTermsDatas = Terms(call) });
        routes.Map(ApiTable.PostUserTerms, AgreeToTerms);
        routes.Map(ApiTable.GetUserPrivacyPolicy, call => new UserPrivacyPoliciesResponse
        {
            UserPrivacyPoliciesDatas = PrivacyPolicies(call),
        });
        routes.Map(ApiTable.PostUserPrivacyPolicy, AgreeToPrivacyPolicy);
    }

    static UserTermsData[] Terms(Call call) =>
    [
        .. call.Db.Query<UserTermsData>(
            "SELECT * FROM user_term WHERE user_id = @player", new { player = call.Player }),
    ];

    static UserPrivacyPolicyData[] PrivacyPolicies(Call call) =>
    [
        .. call.Db.Query<UserPrivacyPolicyData>(
            "SELECT * FROM user_privacy_policy WHERE user_id = @player", new { player = call.Player }),
    ];

    /// <summary>
    /// The form of a new player asks for both. What he has agreed to is saved together with his account, so that nobody
    /// is asked twice whose game ends in between.
    /// </summary>
    public static void AgreeToBoth(Call call, uint player)
    {
        SaveTerms(call, player);
        SavePrivacyPolicy(call, player);
    }

    static void SaveTerms(Call call, uint player) => call.Db.Execute(
        """
        INSERT OR IGNORE INTO user_term (user_id, term_id, created_at, updated_at)
        VALUES (@player, @TermsId, @now, @now)
        """,
        new { player, TermsId, now = call.Now });

    static void SavePrivacyPolicy(Call call, uint player) => call.Db.Execute(
        """
        INSERT OR IGNORE INTO user_privacy_policy (user_id, privacy_policy_id, created_at, updated_at)
        VALUES (@player, @PrivacyPolicyId, @now, @now)
        """,
        new { player, PrivacyPolicyId, now = call.Now });

    static UserTermResponse AgreeToTerms(Call call)
    {
        var id = call.Read<UserTermRequest>().TermsId;
        Reasons.NotFound.Unless(id == TermsId);
        SaveTerms(call, call.Player);
        return new() { UserTermData = Terms(call).Single(agreement => agreement.TermsId == id) };
    }

    static UserPrivacyPolicyResponse AgreeToPrivacyPolicy(Call call)
    {
        var id = call.Read<UserPrivacyPolicyRequest>().PrivacyPolicyId;
        Reasons.NotFound.Unless(id == PrivacyPolicyId);
        SavePrivacyPolicy(call, call.Player);
        return new()
        {
            UserPrivacyPolicyData = PrivacyPolicies(call).Single(agreement => agreement.PrivacyPolicyId == id),
        };
    }

    Task Show(HttpContext http, string label)
    {
        var language = (string?)http.Request.RouteValues["language"] == "ja" ? "ja" : "en";
        var texts = Json.ReadWire<Dictionary<string, Dictionary<string, string>>>(
            File.ReadAllText(Path.Combine(tables.Folder, "texts", "legal.json")));
        var title = WebUtility.HtmlEncode(texts[$"{label}_TITLE"][language]);
        var text = string.Concat(texts[$"{label}_TEXT"][language].Split('\n')
            .Select(paragraph => $"<p>{WebUtility.HtmlEncode(paragraph)}</p>\n"));
        http.Response.ContentType = "text/html; charset=utf-8";
        return http.Response.WriteAsync(
            $$"""
            <!doctype html>
            <html lang="{{language}}">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{{title}} · Guild of Six</title>
            <style>
              body { max-width: 36em; margin: 3em auto; padding: 0 1em; font: 1.1em/1.6 sans-serif;
                     background: #201a2b; color: #f3ead7 }
              h1 { color: #f2b84b }
            </style>
            <h1>{{title}}</h1>
            {{text}}
            </html>
            """);
    }
}
