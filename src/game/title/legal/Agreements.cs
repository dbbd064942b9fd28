namespace OSTREL.Title;

/// <summary>Tells the server what a new account has agreed to in its form.</summary>
static class Agreements
{
    /// <summary>
    /// Whether the server could say what it knows. A refused agreement is asked for again at the next sign-in.
    /// </summary>
    public static async Task<bool> Record(CancellationToken cancel)
    {
        if ((await ApiList.GetUserTerms(cancel)).Response is not UserTermsResponse terms)
            return false;
        if (GameStatus.TermsData is { } latestTerms
            && IsWanted(latestTerms.Id, terms.UserTermsDatas.Select(one => one.TermsId)))
            await ApiList.PostUserTerms(latestTerms.Id, cancel);

        if ((await ApiList.GetUserPrivacyPolicy(cancel)).Response is not UserPrivacyPoliciesResponse policies)
            return false;
        if (GameStatus.PrivacyPolicyData is { } latestPolicy
            && IsWanted(latestPolicy.Id, policies.UserPrivacyPoliciesDatas.Select(one => one.PrivacyPolicyId)))
            await ApiList.PostUserPrivacyPolicy(latestPolicy.Id, cancel);
        return true;
    }

    static bool IsWanted(uint latest, IEnumerable<uint> agreed) => agreed.DefaultIfEmpty().Any(id => id != latest);
}
