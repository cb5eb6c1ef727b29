import { today } from '../../core/ui/day';
import { Code } from '../../core/http/envelope';
import { ApiService } from '../framework/api.service';

const MONTHLY = '6';

/** The windows of the monthly tests, as the server has them now. */
export async function monthlyWindows(apiService: ApiService, school_id: Code) {
  return apiService.getformationterms({
    academic_year: await apiService.academicYear(),
    month_year: today('MM-yyyy'),
    assessment_type: monthlyType(apiService),
    school_id,
  });
}

/** Their type, whichever page is opened first. */
export const monthlyType = (apiService: ApiService) => apiService.getdataassessed_typemonthlyid() ?? MONTHLY;
