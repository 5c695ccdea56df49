import { open, post } from './endpoint'

export const search = {
  POSTGETINDEXSEARCHASSOSIATION: post<{ identity: string | number; reg_time: string | number; content: string }>(
    'search/Search/getIndexSearchAssociationV3',
  ),
  POSTGETINDEXTEACHERSEARCH: post<{
    identity: string | number
    reg_time: string | number
    content: string
    page: number
  }>('search/Search/getIndexTeacherSearchV3'),
  POSTSEARCHRESULTS: open('search/Search/getSearchResults'),
  POSTHOTSEARCHKEY: open('search/Search/topSearch'),
  POSTSEARCHHISTORYADD: post<{ content: string; type?: number }>('search/SearchHistory/create'),
  POSTSEARCHHISTORYDELETE: post<{ type?: number }>('search/SearchHistory/delete'),
  POSTSEARCHHISTORY: post<{ type?: number }>('search/SearchHistory/searchHistory'),
}
